/*
 * Paints a sprite into a square texture, reads it back and hands it to SDL as a surface, from
 * which the cursor is made. The cursor keeps the number of its window, and the destructor frees it
 * only while that window is the current one.
 */
#include "engine/draw/MouseCursor.h"

#include <SDL.h>

#include <algorithm>

#include "engine/draw/Graphics.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Window.h"

namespace engine {

// Systems draw a cursor pixel by pixel: on a fine screen it would be tiny. That of the window counts, of several.
static int PixelsOfACursor() {
    constexpr float SIZE = 64, PIXELS_OF_AN_INCH = 96;
    float pixels = PIXELS_OF_AN_INCH;
    SDL_GetDisplayDPI(SDL_GetWindowDisplayIndex(SDL_GL_GetCurrentWindow()), &pixels, nullptr, nullptr);
    // 192 pixels an inch give 128; the result stays between 64 and 192.
    return static_cast<int>(SIZE * std::clamp(pixels / PIXELS_OF_AN_INCH, 1.f, 3.f));
}

void DrawForSystem(const Sprite& picture, int size, const std::function<void(SDL_Surface*)>& use) {
    Texture texture(size, size);
    const Vec2 part = picture.part.Size();
    // The longer side fills the square: 100 x 50 at size 64 becomes 64 x 32, with 16 rows free
    // below and above.
    const Vec2 shown = part * (static_cast<float>(size) / std::max(part.x, part.y));
    texture.Paint([&](Painter& painter) {
        const auto side = static_cast<float>(size);
        painter.Picture(picture, {(side - shown.x) / 2, (side - shown.y) / 2, shown.x, shown.y});
    });
    Image drawn = texture.Read();
    // The surface borrows the pixels of `drawn` and is freed below, so `use` must not keep it.
    SDL_Surface* surface =
        SDL_CreateRGBSurfaceWithFormatFrom(drawn.pixels.data(), size, size, 32, size * 4, SDL_PIXELFORMAT_RGBA32);
    use(surface);
    SDL_FreeSurface(surface);
}

MouseCursor::MouseCursor(const Sprite& picture) : _window(Window::Number()) {
    const int size = PixelsOfACursor();
    DrawForSystem(picture, size,
                  [&](SDL_Surface* drawn) { _cursor = SDL_CreateColorCursor(drawn, size / 2, size / 2); });
    if (_cursor) SDL_SetCursor(_cursor);
}

// With the window its cursors have gone, too.
MouseCursor::~MouseCursor() {
    if (!_cursor || _window != Window::Number()) return;
    SDL_SetCursor(SDL_GetDefaultCursor());
    SDL_FreeCursor(_cursor);
}

}  // namespace engine
