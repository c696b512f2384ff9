/*
 * Packs values of any width up to 32 bits into a string, lowest bits first, and reads them back.
 * Values may begin in the middle of a byte, so the reader must ask for the same widths in the same
 * order as the writer. Reading past the end gives zero bits or shorter strings.
 */
#include "framework/demo/buffer.h"

namespace Plim {

void Buffer::WriteNumBits(std::uint32_t value, int count) {
  while (count > 0) {
    const int used = static_cast<int>(bit_size_ % 8);
    if (used == 0) data_ += '\0';
    const int taken = std::min(8 - used, count);
    // Writing 5 in three bits and then 9 in six fills the first byte with 5 + 9 * 8 = 77; the
    // sixth bit of the 9 begins the next byte.
    const std::uint32_t bits = value & ((1u << taken) - 1);
    data_.back() = static_cast<char>(static_cast<unsigned char>(data_.back()) | bits << used);
    value >>= taken;
    count -= taken;
    bit_size_ += static_cast<std::size_t>(taken);
  }
}

void Buffer::WriteBytes(std::string_view bytes) {
  for (const char byte : bytes) WriteByte(byte);
}

void Buffer::WriteBlock(std::string_view block) {
  WriteLong(static_cast<std::uint32_t>(block.size()));
  WriteBytes(block);
}

void Buffer::WriteString(std::string_view text) {
  // ReadString takes a greater length for damage and returns nothing, so longer texts are cut
  // here.
  text = text.substr(0, 0x7FFF);
  WriteNumBits(static_cast<std::uint32_t>(text.size()), 16);
  WriteBytes(text);
}

std::uint32_t Buffer::ReadNumBits(int count) {
  std::uint32_t value = 0;
  for (int done = 0; done < count && BitsLeft() > 0;) {
    const int used = static_cast<int>(read_position_ % 8);
    const int taken = std::min(8 - used, count - done);
    const std::uint32_t bits =
        static_cast<unsigned char>(data_[read_position_ / 8]) >> used & ((1u << taken) - 1);
    value |= bits << done;
    done += taken;
    read_position_ = std::min(read_position_ + static_cast<std::size_t>(taken), bit_size_);
  }
  return value;
}

int Buffer::ReadSignedBits(int count) {
  const int unused = 32 - count;
  // Moves the value's top bit to the sign and back, which spreads it: 6 in three bits becomes -2.
  // The count must be from 1 to 32.
  return static_cast<int>(ReadNumBits(count) << unused) >> unused;
}

std::string Buffer::ReadBytes(std::size_t count) {
  // Limited to what is left, so a wrong length can't ask for a huge string.
  std::string bytes(std::min(count, BitsLeft() / 8), '\0');
  for (char& byte : bytes) byte = static_cast<char>(ReadByte());
  return bytes;
}

std::string Buffer::ReadString() {
  const std::uint32_t length = ReadNumBits(16);
  return length > 0x7FFF ? "" : ReadBytes(length);
}

std::string Buffer::TakeFullBytes() {
  const std::size_t count = bit_size_ / 8;
  std::string bytes = data_.substr(0, count);
  data_.erase(0, count);
  // Bits of an unfinished byte stay for the next writes: of 13 bits, one byte is taken and five
  // bits remain.
  bit_size_ %= 8;
  return bytes;
}

}  // namespace Plim
