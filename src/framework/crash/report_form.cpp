/*
 * Turns fields into a multipart form request, and the outcome of sending it into words for the
 * player. ReportRequest checks the server's name, finds a boundary and encodes the body with it;
 * DescribeFailure picks the matching text. The sending itself is left to the caller.
 */
#include "framework/crash/report_form.h"

#include <algorithm>
#include <cctype>

namespace Plim {

namespace {

constexpr char page[] = "/brassel_error.php";

// A field becomes a delimiter line, its headers, an empty line and the value. Those with a file
// name are also marked as binary data. The last delimiter ends in two more hyphens, which closes
// the form.
std::string Encode(const std::vector<FormField>& fields, const std::string& boundary) {
  std::string body;
  for (const FormField& field : fields) {
    body += "--" + boundary + "\r\nContent-Disposition: form-data; name=\"" + field.name + "\"";
    if (!field.file_name.empty())
      body += "; filename=\"" + field.file_name + "\"\r\nContent-Type: application/octet-stream";
    body += "\r\n\r\n" + field.value + "\r\n";
  }
  return body + "--" + boundary + "--\r\n";
}

// One that none of the values holds.
std::string FindBoundary(const std::vector<FormField>& fields) {
  const auto is_taken = [&](const std::string& boundary) {
    return std::ranges::any_of(
        fields, [&](const FormField& field) { return field.value.find(boundary) != field.value.npos; });
  };
  std::string boundary = "---------------------------7d3e1f30eec";
  // A boundary inside a value would end that part early. If a value holds the plain one, the same
  // text with 1 at its end is tried, then with 2, until one is free.
  for (int number = 1; is_taken(boundary); ++number)
    boundary = "---------------------------7d3e1f30eec" + std::to_string(number);
  return boundary;
}

bool IsServer(const std::string& name) {
  // Slashes, spaces and the like are refused, so the name can't bring its own path into the
  // address. The parameter is an unsigned char because isalnum must not be given negative values.
  return !name.empty() && std::ranges::all_of(name, [](unsigned char c) {
    return std::isalnum(c) || c == '.' || c == '-' || c == ':';
  });
}

}  // namespace

std::optional<platform::HttpRequest> ReportRequest(const std::string& server,
                                                   const std::vector<FormField>& fields) {
  if (!IsServer(server)) return std::nullopt;
  // The port doesn't count in the comparison: "localhost:8080" gives the host "localhost" and so
  // plain http, but the address keeps the port.
  const std::string host = server.substr(0, server.find(':'));
  const bool is_here = host == "127.0.0.1" || host == "localhost";
  const std::string boundary = FindBoundary(fields);
  return platform::HttpRequest{
      .address = (is_here ? "http://" : "https://") + server + page,
      .method = "POST",
      .headers = {"Content-Type: multipart/form-data; boundary=" + boundary,
                  "User-Agent: Mozilla/4.0 (compatible; vantel)", "Connection: close"},
      .body = Encode(fields, boundary),
      .timeout_seconds = 600,
      .largest_answer = 1 << 20,
  };
}

std::string DescribeFailure(const platform::HttpAnswer& answer,
                            const std::map<std::string, std::string>& texts) {
  switch (answer.outcome) {
    case platform::HttpOutcome::answered:
      // Other codes count as failures, even 204, and are shown with their number.
      if (answer.status == 200) return "";
      if (answer.status == 404) return texts.at("CRASH_NO_PLACE");
      return texts.at("CRASH_SERVER_ERROR") + " " + std::to_string(answer.status);
    case platform::HttpOutcome::bad_address:
    case platform::HttpOutcome::unknown_host:
      return texts.at("CRASH_NO_SERVER");
    case platform::HttpOutcome::not_connected:
      return texts.at("CRASH_NOT_REACHED");
    case platform::HttpOutcome::timed_out:
      return texts.at("CRASH_TOO_SLOW");
    case platform::HttpOutcome::broken_off:
    case platform::HttpOutcome::too_large:
    case platform::HttpOutcome::cancelled:
      break;
  }
  // A text missing from the map makes at() throw, here as above.
  return texts.at("CRASH_BROKEN_OFF");
}

}  // namespace Plim
