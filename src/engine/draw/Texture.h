#pragma once
#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <string_view>
#include <vector>

#include "engine/Math.h"

namespace engine {

class Painter;

// Pixels in memory: four bytes each (red, green, blue, straight alpha), the top row first, as in picture files.
struct Image {
    int width = 0, height = 0;
    std::vector<uint8_t> pixels;

    // Both take a PNG or JPEG file, and throw when it is neither.
    static Image Read(std::string_view file);
    static Image ReadHead(std::string_view file);  // the picture's size, without its pixels
    std::string Png() const;
    Color At(int x, int y) const;  // from the lower left corner
};

// Pixels on the graphics card. Coordinates count in pixels from the lower left corner, like the screen's.
class Texture {
public:
    explicit Texture(const Image& image);
    Texture(int width, int height);  // a transparent texture that is to be painted
    ~Texture();
    Texture(const Texture&) = delete;
    Texture& operator=(const Texture&) = delete;

    int Width() const { return _width; }
    int Height() const { return _height; }
    Vec2 Size() const { return {static_cast<float>(_width), static_cast<float>(_height)}; }

    // Paints into this texture inside the call; what was there stays until it is cleared. `space` is the rectangle of
    // the painter's coordinates that the whole texture stands for: the screen's, say, whatever its size.
    void Paint(const Rect& space, const std::function<void(Painter&)>& paint);
    void Paint(const std::function<void(Painter&)>& paint);  // the same with the texture's pixels as coordinates
    Color Pixel(int x, int y) const;  // a pixel of a painted texture, read back from the card inside the call
    Image Read() const;

private:
    friend class Painter;
    friend class TextureMemory;
    friend class Window;
    unsigned Frame() const;

    unsigned _window;    // the number of the window that the texture belongs to
    unsigned _name = 0;  // the graphics library's name of a painted texture; TextureMemory has those of others
    // The framebuffer through which the texture is painted and read, made when it is first needed.
    mutable unsigned _frame = 0;
    int _width, _height;
};

}  // namespace engine
