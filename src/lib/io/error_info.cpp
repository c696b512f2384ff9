/*
 * Puts error texts together; the derived types fill in the text and leave the context empty, so
 * their format() gives the text alone.
 */
#include "lib/io/error_info.h"

#include "platform/files.h"

namespace zarno {

std::string ErrorInfo::format() const {
  return context.empty() ? text : text + " ('" + context + "')";
}

SystemErrorInfo::SystemErrorInfo(int code) : ErrorInfo{platform::error_text(code), {}} {}

namespace io {

// Id 12 with 7 factories reads "Invalid factory id (12) while loading object. There are 7
// factories loaded at this time."
InvalidFactoryIdError::InvalidFactoryIdError(std::uint32_t id, std::uint32_t factories)
    : ErrorInfo{"Invalid factory id (" + std::to_string(id) + ") while loading object. There are " +
                    std::to_string(factories) + " factories loaded at this time.",
                {}} {}

InvalidFactoryNameLengthError::InvalidFactoryNameLengthError(std::uint32_t length)
    : ErrorInfo{"Invalid factory name length (" + std::to_string(length) + ").", {}} {}

}  // namespace io
}  // namespace zarno
