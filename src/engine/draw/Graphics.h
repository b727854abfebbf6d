#pragma once
#include <cstdint>
#include <vector>

#include "engine/draw/Sprite.h"

struct SDL_Surface;

// What the sources of this folder share; nothing for others.
namespace engine {

// What has been painted, by the graphics library's name of the framebuffer; 0 is the window's.
Image ReadFrame(unsigned frame, int x, int y, int width, int height);

// A picture as the card takes it, and smaller copies of it.
using PictureSizes = std::vector<Image>;
PictureSizes ForTheCard(Image image);
// Makes a texture of them, and gives the graphics library's name of it.
unsigned MakeTexture(const PictureSizes& sizes);

// Draws the picture into the middle of a square of that many pixels, as the system wants cursors and icons.
void DrawForSystem(const Sprite& picture, int size, const std::function<void(SDL_Surface*)>& use);

// The one picture of all letters used so far, as distance fields: 128 at a letter's edge, more inside. It grows
// downwards, and what stands in it stays.
class LetterSheet {
public:
    static LetterSheet& Instance();

    static constexpr int Width = 2048;
    int Height() const { return static_cast<int>(_pixels.size()) / Width; }

    // Copies a letter of that size into the sheet; false when it is full.
    bool Add(const std::vector<uint8_t>& field, int width, int height, int& x, int& y);

    bool Changed() const;  // whether letters were added since the sheet was last brought to the graphics card
    // The graphics library's name of the sheet, which is brought to the card first if it has changed.
    unsigned Texture();
    void LosePixels();  // called when the card has lost them: the whole sheet is brought there again

private:
    std::vector<uint8_t> _pixels = std::vector<uint8_t>(size_t(Width) * 256);
    int _x = 0, _y = 0, _rowHeight = 0;  // where the next letter goes
    int _changedFrom = 0, _changedTo = 0;
    unsigned _texture = 0, _window = 0;
    int _textureHeight = 0;
};

}  // namespace engine
