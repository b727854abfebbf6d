#include "engine/draw/ForeignPicture.h"

#include <png.h>
#include <turbojpeg.h>

#include <algorithm>
#include <memory>

namespace engine {

// Neither kind by the reader of our own pictures: it trusts what a file says.
static std::optional<Image> ReadPng(std::string_view file, int longestSide) {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    std::optional<Image> image;
    if (png_image_begin_read_from_memory(&png, file.data(), file.size()) &&
        std::max(png.width, png.height) <= static_cast<png_uint_32>(longestSide)) {
        png.format = PNG_FORMAT_RGBA;
        image =
            Image{static_cast<int>(png.width), static_cast<int>(png.height), std::vector<uint8_t>(PNG_IMAGE_SIZE(png))};
        if (!png_image_finish_read(&png, nullptr, image->pixels.data(), 0, nullptr)) image.reset();
    }
    png_image_free(&png);
    return image;
}

static std::optional<Image> ReadJpeg(std::string_view file, int longestSide) {
    const std::unique_ptr<void, int (*)(tjhandle)> reader(tjInitDecompress(), tjDestroy);
    const auto* bytes = reinterpret_cast<const unsigned char*>(file.data());
    int width = 0, height = 0, sampling = 0, colors = 0;
    // Its answer doesn't count: it also fails where colours have a rare resolution, which are read all the same.
    tjDecompressHeader3(reader.get(), bytes, file.size(), &width, &height, &sampling, &colors);
    if (std::min(width, height) < 1 || std::max(width, height) > longestSide) return {};
    const bool isForPrinters = colors == TJCS_CMYK || colors == TJCS_YCCK;
    Image image{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
    // What is only damaged counts. An end after a damage is told as one, too: it leaves the rest clear.
    if (tjDecompress2(reader.get(), bytes, file.size(), image.pixels.data(), width, 0, height,
                      isForPrinters ? TJPF_CMYK : TJPF_RGBA, TJFLAG_LIMITSCANS) != 0 &&
        (tjGetErrorCode(reader.get()) == TJERR_FATAL || image.pixels.back() == 0))
        return {};
    if (isForPrinters)  // with the light that each ink lets through
        for (size_t i = 0; i < image.pixels.size(); i += 4) {
            uint8_t* pixel = &image.pixels[i];
            for (size_t k = 0; k < 3; ++k) pixel[k] = static_cast<uint8_t>((pixel[k] * pixel[3] + 127) / 255);
            pixel[3] = 255;
        }
    return image;
}

std::optional<Image> ReadForeignPicture(std::string_view file, int longestSide) {
    if (file.starts_with("\x89PNG\r\n\x1a\n")) return ReadPng(file, longestSide);
    if (file.starts_with("\xff\xd8\xff")) return ReadJpeg(file, longestSide);
    return {};
}

}  // namespace engine
