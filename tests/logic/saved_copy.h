#pragma once

#include "lib/io/file_buf.h"
#include "lib/io/istream.h"
#include "lib/io/ostream.h"

namespace zarno::game::logic {

// What comes back when the value is saved and loaded.
template <class T>
T saved_copy(const T& value) {
  io::MemBuf bytes;
  io::OStream out(bytes);
  out << value;
  out.flush();
  T loaded;
  io::IStream in(bytes);
  in >> loaded;
  return loaded;
}

}  // namespace zarno::game::logic
