#pragma once

#include <map>
#include <string>

#include "lib/io/file_streams.h"
#include "lib/log.h"
#include "lib/pak.h"

namespace zarno::game::logic {

// A file that holds nothing but a table. One that is missing gives an empty table; so does a damaged one, for
// which the result is false.
template <class Item>
bool read_table(const std::string& file_name, std::map<std::string, Item>& table) {
  table.clear();
  if (!Plim::PakFileExists(file_name)) return true;
  io::IArcStream in(file_name, 0);
  in.read_u8();
  in >> table;
  if (in.state() == 0) return true;
  log_error(file_name + " is damaged and is left out.");
  table.clear();
  return false;
}

template <class Item>
void save_table(const std::string& file_name, const std::map<std::string, Item>& table) {
  io::OFStream out(file_name, 0);
  out.write_u8(0) << table;
  out.close();
  if (!out.good()) log_error(file_name + " could not be saved.");
}

}  // namespace zarno::game::logic
