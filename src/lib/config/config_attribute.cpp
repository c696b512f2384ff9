/*
 * Holds each setting as text and parses it anew at every read. The constructors write a value out
 * as text, the conversion operators read it back, and a text that doesn't parse ends in fail(),
 * which reports the failure and then throws, so a caller gets either a true value or an exception.
 */
#include "lib/config/config_attribute.h"

#include "lib/exception.h"
#include "platform/text.h"

namespace zarno::vantel {
namespace {

[[noreturn]] void fail(const char* type, const SourceLocation& location) {
  const Exception exception(std::string("Cannot convert value to ") + type);
  report_failure(location, exception);
  throw exception;
}

// The default location is taken where number() is called, so the log names the conversion operator
// and not this helper.
template <class Number>
Number number(std::string_view text, const char* type, SourceLocation location = SourceLocation::current()) {
  const std::optional<Number> result = platform::parse_number<Number>(text);
  // The comma gives both branches the type Number; Number{} itself is never reached, since fail()
  // doesn't return.
  return result ? *result : (fail(type, location), Number{});
}

}  // namespace

ConfigAttribute::ConfigAttribute(bool value) : text_(value ? "true" : "false") {}
ConfigAttribute::ConfigAttribute(int value) : text_(platform::number_text(value)) {}
ConfigAttribute::ConfigAttribute(unsigned int value) : text_(platform::number_text(value)) {}
ConfigAttribute::ConfigAttribute(float value) : text_(platform::number_text(value)) {}

ConfigAttribute::operator bool() const {
  if (text_ == "true" || text_ == "1") return true;
  if (text_ == "false" || text_ == "0") return false;
  fail("bool", SourceLocation::current());
}

ConfigAttribute::operator int() const {
  return number<int>(text_, "Int");
}

ConfigAttribute::operator unsigned int() const {
  return number<unsigned int>(text_, "UInt");
}

ConfigAttribute::operator float() const {
  return number<float>(text_, "float");
}

}  // namespace zarno::vantel
