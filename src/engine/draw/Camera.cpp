/*
 * Draws a frame: DrawAll puts the renderers in order from back to front, then lets each running
 * camera draw those that it sees, into its texture or onto the screen. The sorted items are shared
 * by all cameras of the frame, so Draw relies on DrawAll having filled them. View is the part of
 * the world that a camera shows, and both conversions between world and pixels rest on it.
 */
#include "engine/draw/Camera.h"

#include <algorithm>
#include <tuple>

#include "engine/Guard.h"
#include "engine/Screen.h"
#include "engine/draw/Painter.h"
#include "engine/draw/Renderer.h"
#include "engine/scene/Fields.h"
#include "engine/scene/World.h"

namespace engine {

// A negative layer means that the parent's counts. The result is still negative if none up to the
// root has one.
static int LayerOf(const Object* object) {
    while (object->layer < 0 && object->Parent()) object = object->Parent();
    return object->layer;
}

DrawingPlace::DrawingPlace(const Object& object)
    : layer(LayerOf(&object)), depth(object.transform.WorldPosition().z), treeOrder(World::TreeOrder(object)) {}

bool DrawingPlace::operator<(const DrawingPlace& other) const {
    // Depth is negated so that the farther comes first and is painted over: in one layer, depth 5
    // goes before depth 2. Tree order decides between equals.
    return std::tuple(layer, -depth, treeOrder) < std::tuple(other.layer, -other.depth, other.treeOrder);
}

struct DrawnItem {
    DrawingPlace place;
    Renderer* renderer;
};

// Of the frame that is drawn; it keeps its memory for the next.
static std::vector<DrawnItem>& DrawnItems() {
    static std::vector<DrawnItem> items;
    return items;
}

std::vector<Renderer*>& Camera::Renderers() {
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
    const Vec2 pixels = Pixels();
    // Without a size, one unit of the world is one pixel, from the corner at 0, 0.
    if (_size <= 0) return {0, 0, pixels.x, pixels.y};
    const Vec2 middle = object.transform.WorldPosition().xy();
    // _size is half the height. With 5 on 1000 by 500 pixels the half width is 10, so the view is
    // 20 by 10.
    const float width = _size * pixels.x / pixels.y;
    return {middle.x - width, middle.y - _size, width * 2, _size * 2};
}

bool Camera::Sees(const DrawingPlace& place) const {
    const float depth = place.depth - object.transform.WorldPosition().z;
    // What has no layer is seen by every camera, and a camera without a list sees all layers.
    const bool drawn = place.layer < 0 || _layers.empty() || std::ranges::find(_layers, place.layer) != _layers.end();
    return drawn && depth >= _near && depth <= _far;
}

Vec2 Camera::WorldToScreen(Vec2 point) const {
    const Rect view = View();
    // One factor serves both axes, as the view has the shape of the pixels: 500 pixels for a
    // height of 10 make 50 for each unit.
    return (point - view.Min()) * (Pixels().y / view.height);
}

Vec2 Camera::ScreenToWorld(Vec2 pixel) const {
    const Rect view = View();
    return pixel * (view.height / Pixels().y) + view.Min();
}

void Camera::DrawAll(Painter& painter) {
    auto& items = DrawnItems();
    items.clear();
    for (Renderer* renderer : Renderers()) items.push_back({DrawingPlace(renderer->object), renderer});
    if (!std::ranges::is_sorted(items, std::less<>(), &DrawnItem::place)) {
        std::ranges::sort(items, std::less<>(), &DrawnItem::place);
        // Kept in that order: in most frames nothing changes it.
        std::ranges::transform(items, Renderers().begin(), &DrawnItem::renderer);
    }
    auto& cameras = Running();
    // Textures first: what the others see may show them.
    auto turn = [](const Camera* camera) {
        // False sorts before true, so cameras with a target come first, then those of lower order,
        // then by place in the tree.
        return std::tuple(!camera->_target, camera->_order, World::TreeOrder(camera->object));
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
    // A texture is cleared even with a transparent background, or its last picture would remain.
    // On the screen such a camera draws over what the earlier ones left.
    if (_background.a > 0 || _target) painter.Clear(_background);
    painter.SetSpace(View());
    painter.SetOpacity(1);
    for (const DrawnItem& item : DrawnItems()) {
        if (!Sees(item.place)) continue;
        painter.SetTransform(item.renderer->object.transform.ToWorld());
        // Guarded for each item, so that one renderer that throws doesn't cost the others their
        // turn.
        Guarded([&] { item.renderer->Draw(painter); });
    }
}

COMPONENT(Camera, Component, _size, _order, _layers, _background, _near, _far)

}  // namespace engine
