#include "engine/draw/Camera.h"

#include <algorithm>
#include <tuple>

#include "engine/Guard.h"
#include "engine/Screen.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/World.h"

namespace engine {
namespace {

struct DrawnItem {
    int layer;
    float depth;
    int place;  // in the tree
    Renderer* renderer;
    bool operator<(const DrawnItem& other) const {
        return std::tuple(layer, -depth, place) < std::tuple(other.layer, -other.depth, other.place);
    }
};

// Of the frame that is drawn; it keeps its memory for the next.
std::vector<DrawnItem>& DrawnItems() {
    static std::vector<DrawnItem> items;
    return items;
}

int LayerOf(const Object* object) {
    while (object->layer < 0 && object->Parent()) object = object->Parent();
    return object->layer;
}

}  // namespace

std::vector<Renderer*>& Camera::Shown() {
    static std::vector<Renderer*> renderers;
    return renderers;
}

std::vector<Camera*>& Camera::Running() {
    static std::vector<Camera*> cameras;
    return cameras;
}

void Camera::Enabled() { Running().push_back(this); }
void Camera::Disabled() { std::erase(Running(), this); }

Vec2 Camera::Pixels() const { return _target ? _target->Size() : Screen::Instance().Size(); }

Rect Camera::View() const {
    Vec2 middle = object.transform.WorldPosition().xy();
    float width = _size * Pixels().x / Pixels().y;
    return {middle.x - width, middle.y - _size, width * 2, _size * 2};
}

Vec2 Camera::WorldToScreen(Vec2 point) const { return (point - View().Min()) * (Pixels().y / (_size * 2)); }
Vec2 Camera::ScreenToWorld(Vec2 pixel) const { return pixel * (_size * 2 / Pixels().y) + View().Min(); }

void Camera::DrawAll(Painter& painter) {
    auto& items = DrawnItems();
    items.clear();
    for (Renderer* renderer : Shown()) {
        const Object& object = renderer->object;
        items.push_back({LayerOf(&object), object.transform.WorldPosition().z, World::Place(object), renderer});
    }
    std::sort(items.begin(), items.end());
    auto& cameras = Running();
    // Textures first: what the others see may show them.
    auto turn = [](const Camera* camera) {
        return std::tuple(!camera->_target, camera->_order, World::Place(camera->object));
    };
    std::sort(cameras.begin(), cameras.end(), [&](auto* a, auto* b) { return turn(a) < turn(b); });
    for (const Camera* camera : cameras) {
        if (camera->_target)
            camera->_target->Paint(camera->View(), [&](Painter& inner) { camera->Draw(inner); });
        else
            camera->Draw(painter);
    }
}

void Camera::Draw(Painter& painter) const {
    if (_background.a > 0 || _target) painter.Clear(_background);
    painter.SetSpace(View());
    painter.SetOpacity(1);
    float depth = object.transform.WorldPosition().z;
    for (const DrawnItem& item : DrawnItems()) {
        if (!Sees(item.layer) || item.depth < depth + _near || item.depth > depth + _far) continue;
        painter.SetTransform(item.renderer->object.transform.ToWorld());
        Guarded([&] { item.renderer->Draw(painter); });
    }
}

}  // namespace engine
