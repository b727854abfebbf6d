/*
 * Reads and writes picture files and keeps textures in OpenGL. An Image has straight alpha and its
 * top row first; ForTheCard turns it into premultiplied rows from the bottom up with smaller
 * sizes, MakeTexture uploads those, and ReadFrame reverses both steps for pixels read back. A
 * Texture made from an Image leaves its pixels with TextureMemory, while one made from a size gets
 * storage at once and is painted through its framebuffer. Both belong to the window that was open
 * when they were made.
 */
#include "engine/draw/Texture.h"

#include <GLES3/gl3.h>
#include <fmt/core.h>
#include <png.h>
#include <stb/stb_image.h>

#include <algorithm>
#include <cstring>
#include <stdexcept>

#include "engine/draw/Graphics.h"
#include "engine/draw/Painter.h"
#include "engine/draw/TextureMemory.h"
#include "engine/draw/Window.h"

namespace engine {

// Finds only the size and leaves `pixels` empty, so Read can refuse a huge picture before it is
// unpacked. At the longest sides allowed, the pixels take 4096 * 4096 * 4 bytes, or 64 MiB.
Image Image::ReadHead(std::string_view file) {
    constexpr int LongestSide = 4096;  // a small file may unpack to gigabytes
    int channels = 0;
    Image image;
    if (!stbi_info_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), static_cast<int>(file.size()),
                               &image.width, &image.height, &channels))
        throw std::runtime_error(fmt::format("not a picture: {}", stbi_failure_reason()));
    if (std::max(image.width, image.height) > LongestSide)
        throw std::runtime_error(fmt::format("a picture of {} by {} is too large", image.width, image.height));
    return image;
}

Image Image::Read(std::string_view file) {
    Image image = ReadHead(file);
    int channels = 0;
    // The 4 asks for RGBA whatever the file holds. The pointer gives the memory back through stb's
    // own function, even if the copy below throws.
    std::unique_ptr<stbi_uc, void (*)(void*)> pixels(
        stbi_load_from_memory(reinterpret_cast<const stbi_uc*>(file.data()), static_cast<int>(file.size()),
                              &image.width, &image.height, &channels, 4),
        stbi_image_free);
    if (!pixels) throw std::runtime_error(fmt::format("not a picture: {}", stbi_failure_reason()));
    image.pixels.assign(pixels.get(), pixels.get() + size_t(image.width) * size_t(image.height) * 4);
    return image;
}

std::string Image::Png() const {
    png_image png{};
    png.version = PNG_IMAGE_VERSION;
    png.width = static_cast<png_uint_32>(width);
    png.height = static_cast<png_uint_32>(height);
    png.format = PNG_FORMAT_RGBA;
    png.flags = PNG_IMAGE_FLAG_FAST;
    // This is an upper bound, so one call is enough to write the file. That call sets `size` to
    // the bytes really written, and resize cuts off the rest.
    png_alloc_size_t size = PNG_IMAGE_PNG_SIZE_MAX(png);
    std::string file(size, '\0');
    if (!png_image_write_to_memory(&png, file.data(), &size, 0, pixels.data(), 0, nullptr))
        throw std::runtime_error(fmt::format("can't write a PNG: {}", png.message));
    file.resize(size);
    return file;
}

// y counts from the bottom although the top row is stored first: in a picture 10 high, y 0 reads
// row 9.
Color Image::At(int x, int y) const {
    const uint8_t* p = &pixels.at((size_t(height - 1 - y) * size_t(width) + size_t(x)) * 4);
    return {p[0] / 255.f, p[1] / 255.f, p[2] / 255.f, p[3] / 255.f};
}

Image ReadFrame(unsigned frame, int x, int y, int width, int height) {
    Image image{width, height, std::vector<uint8_t>(size_t(width) * size_t(height) * 4)};
    std::vector<uint8_t> rows(image.pixels.size());
    glBindFramebuffer(GL_FRAMEBUFFER, frame);
    glReadPixels(x, y, width, height, GL_RGBA, GL_UNSIGNED_BYTE, rows.data());
    size_t stride = size_t(width) * 4;
    for (size_t row = 0; row < size_t(height); ++row) {
        const uint8_t* from = &rows[(size_t(height) - 1 - row) * stride];
        uint8_t* to = &image.pixels[row * stride];
        for (size_t i = 0; i < stride; i += 4) {
            // Divides the alpha out again with rounding: 64 at alpha 128 gives (64 * 255 + 64) /
            // 128 = 128. A colour larger than its alpha would pass 255 and is capped; alpha 0
            // holds no colour and can't be divided by.
            uint32_t alpha = from[i + 3];
            for (size_t k = 0; k < 3; ++k)
                to[i + k] =
                    alpha == 0 ? 0 : static_cast<uint8_t>(std::min(255u, (from[i + k] * 255 + alpha / 2) / alpha));
            to[i + 3] = from[i + 3];
        }
    }
    return image;
}

// Each pixel from four of the larger picture. (Software renderers take far longer for it.)
static Image Halved(const Image& from) {
    // Odd sizes are rounded down, and the last column or row is dropped: 5 by 3 becomes 2 by 1.
    // Both sides must be at least 2, which ForTheCard checks.
    Image half{from.width / 2, from.height / 2, {}};
    half.pixels.resize(size_t(half.width) * size_t(half.height) * 4);
    const size_t stride = size_t(from.width) * 4;
    uint8_t* to = half.pixels.data();
    for (size_t y = 0; y < size_t(half.height); ++y) {
        const uint8_t* upper = &from.pixels[y * 2 * stride];
        for (size_t x = 0; x < size_t(half.width); ++x, upper += 8, to += 4) {
            uint32_t four[4];
            std::memcpy(&four[0], upper, 8);
            std::memcpy(&four[2], upper + stride, 8);
            // Every other byte of a pixel in one number, where each has room for the sum of four.
            constexpr uint32_t EveryOther = 0x00FF00FF;
            uint32_t mean = 0;
            for (int shift : {0, 8}) {
                // The first round adds up bytes 0 and 2, the second bytes 1 and 3. A sum is at
                // most 4 * 255 + 2 = 1022, so it can't spill into its neighbour's 16 bits. 10, 11,
                // 12 and 12 give 47, and 47 >> 2 is 11.
                uint32_t sum = 0x00020002;  // rounds
                for (uint32_t pixel : four) sum += pixel >> shift & EveryOther;
                mean |= (sum >> 2 & EveryOther) << shift;
            }
            std::memcpy(to, &mean, 4);
        }
    }
    return half;
}

// The card gets premultiplied colours, so that soft edges blend without dark or light seams at any size, and the lowest
// row first, so that loaded and painted textures lie the same way.
PictureSizes ForTheCard(Image image) {
    const auto stride = static_cast<ptrdiff_t>(image.width) * 4;
    for (auto top = image.pixels.begin(), bottom = image.pixels.end() - stride; top < bottom;
         top += stride, bottom -= stride)
        std::swap_ranges(top, top + stride, bottom);
    // This has to come before the halving: in a mean of premultiplied colours, transparent pixels
    // add no colour of their own.
    for (size_t i = 0; i < image.pixels.size(); i += 4) {
        uint8_t* pixel = &image.pixels[i];
        if (pixel[3] == 255) continue;  // most of them
        for (size_t k = 0; k < 3; ++k) pixel[k] = static_cast<uint8_t>((pixel[k] * pixel[3] + 127) / 255);
    }
    // A picture of 256 by 64 also gets 128 by 32, 64 by 16 and 32 by 8.
    PictureSizes sizes;
    sizes.push_back(std::move(image));
    // Smaller ones, for pictures that are drawn small. Further ones would mix neighbours in an atlas.
    while (sizes.size() < 4 && sizes.back().width > 1 && sizes.back().height > 1) sizes.push_back(Halved(sizes.back()));
    return sizes;
}

// Leaves the new texture bound to unit 0, where MakeTexture then uploads into it. Its contents are
// undefined until then.
static unsigned LayOut(int width, int height, int sizes) {
    if (Window::Number() == 0) throw std::logic_error("a texture needs a window");
    if (width <= 0 || height <= 0) throw std::invalid_argument(fmt::format("a texture of {} x {}", width, height));
    unsigned name = 0;
    glGenTextures(1, &name);
    glActiveTexture(GL_TEXTURE0);
    glBindTexture(GL_TEXTURE_2D, name);
    glTexStorage2D(GL_TEXTURE_2D, sizes, GL_RGBA8, width, height);
    // Without clamping, the filter would mix in pixels of the opposite edge.
    for (auto side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) glTexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, sizes > 1 ? GL_LINEAR_MIPMAP_NEAREST : GL_LINEAR);
    glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, GL_LINEAR);
    return name;
}

// Needs at least one size, and each must be half the one before, rounded down, since
// glTexStorage2D has laid out the levels that way. The caller owns the name.
unsigned MakeTexture(const PictureSizes& sizes) {
    const unsigned name = LayOut(sizes[0].width, sizes[0].height, static_cast<int>(sizes.size()));
    int level = 0;
    for (auto& [width, height, pixels] : sizes)
        glTexSubImage2D(GL_TEXTURE_2D, level++, 0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, pixels.data());
    return name;
}

Texture::Texture(const Image& image) : _window(Window::Number()), _width(image.width), _height(image.height) {
    if (image.pixels.empty()) return;  // TextureMemory is told of their file
    // The picture is copied once and shared by all copies of the function, so it can be uploaded
    // later, after the caller's image is gone.
    TextureMemory::Instance().ReadWhenSeen(*this, [kept = std::make_shared<const Image>(image)] { return *kept; });
}

Texture::Texture(int width, int height) : _window(Window::Number()), _width(width), _height(height) {
    // The storage must exist before Paint, which draws into it; painting it clear replaces its
    // undefined contents.
    _name = LayOut(_width, _height, 1);
    Paint([](Painter& painter) { painter.Clear({0, 0, 0, 0}); });
    TextureMemory::Instance().AddPainting(*this);
}

Texture::~Texture() {
    auto& memory = TextureMemory::Instance();
    // Names count only within their window. In a later one the same numbers may stand for other
    // textures, which must not be deleted.
    if (_window == Window::Number()) {  // else its window took it along
        // This comes first, while the texture's name still exists.
        if (auto& painter = Window::Instance()->_painter) painter->Finish(*this);
        if (_name != 0) memory.Remove(*this);
        glDeleteTextures(1, &_name);
        if (_frame != 0) glDeleteFramebuffers(1, &_frame);
    }
    memory.Forget(*this);
}

// A texture with a name is attached once and its framebuffer kept. While _name is 0, each call
// asks TextureMemory for a name and attaches it anew.
unsigned Texture::Frame() const {
    if (_frame != 0 && _name != 0) return _frame;
    if (_frame == 0) glGenFramebuffers(1, &_frame);
    const unsigned name = _name != 0 ? _name : TextureMemory::Instance().Show(*this);
    glBindFramebuffer(GL_FRAMEBUFFER, _frame);
    glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, name, 0);
    return _frame;
}

void Texture::Paint(const Rect& space, const std::function<void(Painter&)>& paint) {
    TextureMemory::Instance().IsPainted(*this);
    Window::Instance()->_painter->Into(Frame(), _width, _height, space, paint);
}

void Texture::Paint(const std::function<void(Painter&)>& paint) {
    // One unit of this space is one pixel.
    Paint({0, 0, static_cast<float>(_width), static_cast<float>(_height)}, paint);
}

Color Texture::Pixel(int x, int y) const {
    // Places outside count as transparent. Inside, each call waits for the card, so Read is better
    // for many pixels.
    if (x < 0 || y < 0 || x >= _width || y >= _height) return {0, 0, 0, 0};
    return ReadFrame(Frame(), x, y, 1, 1).At(0, 0);
}

Image Texture::Read() const { return ReadFrame(Frame(), 0, 0, _width, _height); }

}  // namespace engine
