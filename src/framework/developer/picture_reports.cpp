/*
 * Saves screenshots and reports on the pictures held in memory. DumpPictures and MeasurePictures
 * both get the pictures from MemoryImage::VisitAll and reckon 4 bytes a pixel through SizeOf; the
 * dump also writes each picture and a thumbnail as files and links them from imagelist.html in the
 * same folder.
 */
#include "framework/developer/picture_reports.h"

#include <algorithm>
#include <cstdint>
#include <cstdio>
#include <ctime>
#include <sstream>
#include <vector>

#include "framework/image_lib.h"
#include "lib/files.h"
#include "platform/text.h"

namespace Plim {

namespace {

constexpr int thumbnail_size = 64;

std::size_t SizeOf(const MemoryImage& picture) {
  // Widened before multiplying, so that large pictures don't overflow int.
  return static_cast<std::size_t>(picture.PixelWidth()) * picture.PixelHeight() * sizeof(std::uint32_t);
}

// Every so many-th pixel.
MemoryImage Thumbnail(const MemoryImage& picture) {
  MemoryImage small(thumbnail_size, thumbnail_size);
  std::uint32_t* pixel = small.PixelBits();
  for (int y = 0; y < thumbnail_size; ++y) {
    // Takes the middle of each of 64 equal bands: at a height of 256, y = 0 gives row 2 and y = 63
    // gives row 254. The factor is at most 127 of 128, so the row stays inside the picture, even
    // in one smaller than the thumbnail.
    const int row = (2 * y + 1) * picture.PixelHeight() / (2 * thumbnail_size);
    for (int x = 0; x < thumbnail_size; ++x) {
      const int column = (2 * x + 1) * picture.PixelWidth() / (2 * thumbnail_size);
      *pixel++ = picture.PixelBits()[static_cast<std::ptrdiff_t>(row) * picture.PixelWidth() + column];
    }
  }
  return small;
}

// At least four digits: "img", 7 and ".png" give "img0007.png".
std::string Numbered(const char* stem, std::size_t number, const char* extension) {
  char name[40];
  std::snprintf(name, sizeof name, "%s%04zu%s", stem, number, extension);
  return name;
}

std::string EscapeHtml(const std::string& text) {
  std::string escaped;
  for (const char c : text)
    escaped += c == '<' ? "&lt;" : c == '&' ? "&amp;" : c == '\n' ? "<BR>" : std::string(1, c);
  return escaped.empty() ? "&nbsp;" : escaped;
}

}  // namespace

bool SaveScreenshot(const MemoryImage& screen, const std::string& folder) {
  constexpr std::string_view stem = "image";
  // Counts on from the highest number, so gaps stay: after image1 and image3 comes image4. A name
  // without a number after the stem counts as 0.
  int last = 0;
  for (const auto& entry : platform::list_folder(folder, "image*.png")) {
    const auto name = zarno::split_path(entry.name).name;
    last = std::max(last, platform::parse_number<int>(name.substr(stem.size())).value_or(0));
  }
  return ImageLib::SavePng(folder + "/" + std::string(stem) + std::to_string(last + 1) + ".png", screen);
}

void DumpPictures(const std::string& folder, const DDImage& screen) {
  // Whatever the folder held before is lost.
  platform::delete_folder_tree(folder);
  MemoryImage::VisitAll([&](std::vector<const MemoryImage*> pictures) {
    // The list is this function's own copy, so it can be thinned and sorted here. Empty pictures
    // have no pixels to save or sample.
    std::erase_if(pictures, [](const MemoryImage* picture) { return picture->Bounds().IsEmpty(); });
    std::ranges::stable_sort(pictures, std::greater(),
                             [](const MemoryImage* picture) { return SizeOf(*picture); });
    std::size_t total = 0;
    std::size_t textures = 0;
    // The rows are gathered first because the total, known only after the last picture, stands
    // above the table.
    std::ostringstream rows;
    for (std::size_t i = 0; i < pictures.size(); ++i) {
      const MemoryImage& picture = *pictures[i];
      const std::string image = Numbered("img", i, ".png");
      const std::string thumbnail = Numbered("thumb", i, ".jpg");
      ImageLib::SavePng(folder + "/" + image, picture);
      ImageLib::SaveJpeg(folder + "/" + thumbnail, Thumbnail(picture));
      rows << "<TR><TD><A HREF=" << image << "><IMG SRC=" << thumbnail << " WIDTH=64 HEIGHT=64></A></TD>\n"
           << "<TD ALIGN=RIGHT>" << picture.PixelWidth() << " x " << picture.PixelHeight() << "<BR>"
           << FormatWithCommas(SizeOf(picture)) << " bytes</TD>\n";
      const PixelTexture pixels = picture.Texture();
      // When this is 0, the texture cell of the row stays empty.
      const std::size_t texture = screen.CountTexturePixels(picture) * sizeof(std::uint32_t);
      for (const std::string& cell :
           {texture > 0 ? "Texture\n" + FormatWithCommas(texture) : std::string(),
            std::string(pixels.has_partial_alpha ? "HasAlpha" : ""),
            std::string(pixels.has_transparency ? "HasTrans" : ""), picture.FilePath()})
        rows << "<TD>" << EscapeHtml(cell) << "</TD>\n";
      rows << "</TR>\n";
      total += SizeOf(picture);
      textures += texture;
    }
    const std::time_t now = std::time(nullptr);
    platform::replace_file(
        folder + "/imagelist.html",
        "<HTML><BODY BGCOLOR=EEEEFF><CENTER><FONT SIZE=+2><B>" + std::string(std::ctime(&now)) +
            "</B></FONT><BR>\nTotal Image Allocation: " + FormatWithCommas(total) +
            " bytes<BR>\n<TABLE BORDER=1 CELLSPACING=0 CELLPADDING=4>\n" + rows.str() +
            "<TR><TD>Totals</TD>\n<TD>" + FormatWithCommas(total) + "</TD>\n<TD>" +
            FormatWithCommas(textures) + "</TD></TR>\n" + "</TABLE></CENTER></BODY></HTML>\n");
  });
}

// Pictures without pixels are counted here too, though DumpPictures leaves them out; they add 0
// bytes.
PictureUsage MeasurePictures() {
  PictureUsage usage;
  MemoryImage::VisitAll([&](const std::vector<const MemoryImage*>& pictures) {
    usage.count = static_cast<int>(pictures.size());
    for (const MemoryImage* picture : pictures) usage.bytes += SizeOf(*picture);
  });
  return usage;
}

std::string FormatWithCommas(std::size_t number) {
  std::string text = std::to_string(number);
  // Goes from the right: 1234567 becomes 1234,567 with place at 4, then 1,234,567 with place at 1,
  // where it stops.
  for (std::size_t place = text.size(); place > 3;) text.insert(place -= 3, 1, ',');
  return text;
}

}  // namespace Plim
