#pragma once
#include <functional>
#include <memory>

#include "engine/canvas/Picture.h"
#include "engine/draw/Painter.h"

namespace ui {

// A picture of the whole screen, stretched, that says what is dimmed: black is, what stamps have painted white isn't.
class ScreenMask {
public:
    static constexpr int RAW_IMAGE_SIZE = 1024;

    void ShowOn(engine::TexturePicture& picture) const { picture.SetTexture(_texture); }
    void Clear();                                                    // dims the whole screen
    void Paint(const std::function<void(engine::Painter&)>& paint);  // paints stamps, in pixels of the screen
    bool IsScreenPointHidden(engine::Vec2 screenPoint) const;

private:
    std::shared_ptr<engine::Texture> _texture = std::make_shared<engine::Texture>(RAW_IMAGE_SIZE, RAW_IMAGE_SIZE);
};

}  // namespace ui
