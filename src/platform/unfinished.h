#pragma once

namespace platform {

// How the names of files end that a FileReplacement still writes, or left behind when its process was killed.
// They are never listed.
inline constexpr char unfinished_ending[] = ".new~";

}  // namespace platform
