#pragma once

#include <algorithm>
#include <cstddef>
#include <cstdint>
#include <string>
#include <string_view>

namespace Plim {

// Bytes that are written and read as a stream of bits, the lowest of each byte first. A number may begin at
// any bit.
class Buffer {
 public:
  Buffer() = default;
  explicit Buffer(std::string data) : data_(std::move(data)), bit_size_(data_.size() * 8) {}

  void WriteNumBits(std::uint32_t value, int count);
  void WriteByte(int value) { WriteNumBits(static_cast<std::uint32_t>(value), 8); }
  void WriteLong(std::uint32_t value) { WriteNumBits(value, 32); }
  void WriteBytes(std::string_view bytes);
  // Behind its length, in 32 bits.
  void WriteBlock(std::string_view block);
  // Behind its length, in 16 bits of which the highest is 0. A longer text is cut.
  void WriteString(std::string_view text);

  // Past the end there are zeros.
  std::uint32_t ReadNumBits(int count);
  // The number's last bit is its sign.
  int ReadSignedBits(int count);
  std::uint8_t ReadByte() { return static_cast<std::uint8_t>(ReadNumBits(8)); }
  std::uint32_t ReadLong() { return ReadNumBits(32); }
  // No more than there are.
  std::string ReadBytes(std::size_t count);
  std::string ReadBlock() { return ReadBytes(ReadLong()); }
  std::string ReadString();

  std::size_t BitsLeft() const { return bit_size_ - read_position_; }
  // In the last byte, bits that were never written are 0.
  const std::string& GetData() const { return data_; }
  // Takes the bytes that are full out of the front.
  std::string TakeFullBytes();

 private:
  std::string data_;
  std::size_t bit_size_ = 0;
  std::size_t read_position_ = 0;
};

}  // namespace Plim
