#include "engine/draw/ForeignPicture.h"

#include <png.h>
#include <stb/stb_image.h>

#include <algorithm>

#include "base/Log.h"

namespace engine {

// Not by the reader of our own pictures: that unpacks whatever a file holds, however small its picture.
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
    int width = 0, height = 0, channels = 0;
    const bool isKnown = stbi_info_from_memory(reinterpret_cast<const stbi_uc*>(file.data()),
                                               static_cast<int>(file.size()), &width, &height, &channels);
    if (!isKnown || std::max(width, height) > longestSide) return {};
    try {
        return Image::Read(file);
    } catch (const std::runtime_error& broken) {
        logs::Warning("A picture from outside: {}", broken.what());
        return {};
    }
}

std::optional<Image> ReadForeignPicture(std::string_view file, int longestSide) {
    if (file.starts_with("\x89PNG\r\n\x1a\n")) return ReadPng(file, longestSide);
    if (file.starts_with("\xff\xd8\xff")) return ReadJpeg(file, longestSide);
    return {};
}

}  // namespace engine
