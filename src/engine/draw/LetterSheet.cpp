/*
 * Packs the pictures of letters into one sheet in memory and brings it to a texture when that is
 * asked for. Add fills rows from left to right and widens the range of changed rows; Texture sends
 * that range, or the whole sheet after a new window or height, and then empties the range. A
 * _changedTo of 0 means that no row waits.
 */
#include <GLES3/gl3.h>

#include "base/Log.h"
#include "engine/draw/Graphics.h"
#include "engine/draw/Window.h"

namespace engine {

LetterSheet& LetterSheet::Instance() {
    static LetterSheet sheet;
    return sheet;
}

bool LetterSheet::Add(const std::vector<uint8_t>& field, int width, int height, int& x, int& y) {
    constexpr int MaxHeight = 4096;  // every device has textures of that size
    if (_x + width > Width) {
        _y += _rowHeight;
        _x = _rowHeight = 0;
    }
    while (_y + height > Height()) {
        if (Height() >= MaxHeight) {
            logs::Error("no room for more letters");
            return false;
        }
        // Twice the pixels at a fixed width are twice the rows, so letters placed before keep
        // their x and y: 256 rows become 512.
        _pixels.resize(_pixels.size() * 2);
    }
    x = _x;
    y = _y;
    for (int row = 0; row < height; ++row)
        std::copy_n(&field[size_t(row) * size_t(width)], width, &_pixels[size_t(y + row) * Width + size_t(x)]);
    _x += width;
    _rowHeight = std::max(_rowHeight, height);
    _changedFrom = _changedTo == 0 ? y : std::min(_changedFrom, y);
    _changedTo = std::max(_changedTo, y + height);
    return true;
}

bool LetterSheet::Changed() const { return _changedTo != 0 || _window != Window::Number(); }

unsigned LetterSheet::Texture() {
    if (!Changed()) return _texture;
    glActiveTexture(GL_TEXTURE0);
    glPixelStorei(GL_UNPACK_ALIGNMENT, 1);
    if (_window != Window::Number() || _textureHeight != Height()) {
        // A name belongs to the window in which it was made; in a new window it could mean another
        // texture.
        if (_window == Window::Number()) glDeleteTextures(1, &_texture);
        _window = Window::Number();
        _textureHeight = Height();
        glGenTextures(1, &_texture);
        glBindTexture(GL_TEXTURE_2D, _texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_R8, Width, Height(), 0, GL_RED, GL_UNSIGNED_BYTE, _pixels.data());
        for (auto filter : {GL_TEXTURE_MIN_FILTER, GL_TEXTURE_MAG_FILTER})
            glTexParameteri(GL_TEXTURE_2D, filter, GL_LINEAR);
    } else {
        glBindTexture(GL_TEXTURE_2D, _texture);
        glTexSubImage2D(GL_TEXTURE_2D, 0, 0, _changedFrom, Width, _changedTo - _changedFrom, GL_RED, GL_UNSIGNED_BYTE,
                        &_pixels[size_t(_changedFrom) * Width]);
    }
    _changedFrom = _changedTo = 0;
    return _texture;
}

void LetterSheet::LosePixels() {
    _changedFrom = 0;
    _changedTo = Height();
}

}  // namespace engine
