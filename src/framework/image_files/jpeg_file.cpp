/*
 * Reads and writes JPEG files in memory with libjpeg. The library reports errors through a
 * function that must not return, so Errors jumps back into Guard, which throws a C++ exception
 * from there. Each run of library calls that can fail is wrapped in Guard, while the buffers live
 * outside it and are cleaned up as usual. An Owner releases the library's memory on every way out.
 */
#include <csetjmp>
#include <cstdio>
#include <cstdlib>
#include <memory>

#include <jpeglib.h>

#include <jerror.h>

#include "framework/image_files/decoders.h"
#include "framework/image_files/encoders.h"

namespace ImageLib {

namespace {

// The library reports an error by a call that must not return.
struct Errors : jpeg_error_mgr {
  std::jmp_buf way_out;
  char message[JMSG_LENGTH_MAX];

  Errors() {
    jpeg_std_error(this);
    error_exit = Leave;
    // Warnings have a negative level. Those for a file cut short are treated as errors; all other
    // messages are dropped.
    emit_message = [](j_common_ptr jpeg, int level) {
      // A file that ends early is only worth a warning to the library.
      const int code = jpeg->err->msg_code;
      if (level < 0 && (code == JWRN_JPEG_EOF || code == JWRN_HIT_MARKER)) Leave(jpeg);
    };
  }

  static void Leave(j_common_ptr jpeg) {
    auto& errors = static_cast<Errors&>(*jpeg->err);
    errors.format_message(jpeg, errors.message);
    std::longjmp(errors.way_out, 1);
  }

  // What `work` itself creates is not destroyed when the library leaves it.
  template <class Work>
  void Guard(Work work) {
    // setjmp gives 0 when first called and 1 after the jump from Leave. The jump is only valid
    // while this call of Guard is still running.
    if (setjmp(way_out) != 0) throw std::runtime_error(message);
    work();
  }
};

// Frees what the library attached to the struct, not the struct itself, which lies on the stack.
template <class Jpeg>
using Owner =
    std::unique_ptr<Jpeg, decltype([](Jpeg* jpeg) { jpeg_destroy(reinterpret_cast<j_common_ptr>(jpeg)); })>;

}  // namespace

Decoded DecodeJpeg(std::string_view file) {
  Errors errors;
  jpeg_decompress_struct jpeg{};
  jpeg.err = &errors;
  const Owner<jpeg_decompress_struct> owner(&jpeg);
  errors.Guard([&] {
    jpeg_create_decompress(&jpeg);
    jpeg_mem_src(&jpeg, reinterpret_cast<const unsigned char*>(file.data()), file.size());
    jpeg_read_header(&jpeg, TRUE);
  });
  // Stands between the two guarded parts because it needs the size from the header and creates a
  // vector, which a jump would leave undestroyed.
  Decoded decoded = Blank(jpeg.image_width, jpeg.image_height, file);
  errors.Guard([&] {
    // Has to follow jpeg_read_header, which sets a default here. Blue, green, red, alpha in memory
    // is an ARGB word on a little-endian machine.
    jpeg.out_color_space = JCS_EXT_BGRA;
    jpeg_start_decompress(&jpeg);
    while (jpeg.output_scanline < jpeg.output_height) {
      auto* row =
          reinterpret_cast<JSAMPROW>(&decoded.pixels[std::size_t{jpeg.output_scanline} * jpeg.output_width]);
      jpeg_read_scanlines(&jpeg, &row, 1);
    }
    jpeg_finish_decompress(&jpeg);
  });
  return decoded;
}

std::string EncodeJpeg(const std::uint32_t* pixels, int width, int height) {
  Errors errors;
  jpeg_compress_struct jpeg{};
  jpeg.err = &errors;
  const Owner<jpeg_compress_struct> owner(&jpeg);
  // The library allocates the bytes with malloc, so free gives them back, after the returned
  // string has copied them.
  struct Buffer {
    unsigned char* bytes = nullptr;
    unsigned long size = 0;
    ~Buffer() { std::free(bytes); }
  } buffer;
  errors.Guard([&] {
    jpeg_create_compress(&jpeg);
    jpeg_mem_dest(&jpeg, &buffer.bytes, &buffer.size);
    jpeg.image_width = static_cast<JDIMENSION>(width);
    jpeg.image_height = static_cast<JDIMENSION>(height);
    jpeg.input_components = 4;
    jpeg.in_color_space = JCS_EXT_BGRX;
    // The defaults depend on the input colour space, so that is set before; they include a
    // quality, so ours is set after.
    jpeg_set_defaults(&jpeg);
    jpeg_set_quality(&jpeg, 90, TRUE);
    jpeg_start_compress(&jpeg, TRUE);
    while (jpeg.next_scanline < jpeg.image_height) {
      const std::uint32_t* row = pixels + std::size_t{jpeg.next_scanline} * width;
      auto* samples = reinterpret_cast<JSAMPROW>(const_cast<std::uint32_t*>(row));
      jpeg_write_scanlines(&jpeg, &samples, 1);
    }
    jpeg_finish_compress(&jpeg);
  });
  return {reinterpret_cast<const char*>(buffer.bytes), buffer.size};
}

}  // namespace ImageLib
