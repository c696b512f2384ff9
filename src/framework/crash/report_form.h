#pragma once

#include <map>
#include <optional>
#include <string>
#include <vector>

#include "platform/http.h"

namespace Plim {

struct FormField {
  std::string name;
  std::string value;
  std::string file_name = {};  // of an attached file
};

// The fields on their way to the server, "host" or "host:port": with TLS, unless it is this machine. Nothing
// when that is no server's name.
std::optional<platform::HttpRequest> ReportRequest(const std::string& server,
                                                   const std::vector<FormField>& fields);

// Why the report hasn't arrived, in the program's texts; empty when it has.
std::string DescribeFailure(const platform::HttpAnswer& answer,
                            const std::map<std::string, std::string>& texts);

}  // namespace Plim
