#pragma once
#include <cstdint>
#include <memory>
#include <vector>

#include "engine/Math.h"
#include "engine/draw/Texture.h"
#include "engine/scene/Component.h"

namespace engine {

class Renderer;

// Where an object stands among all that cameras draw: what is greater is on top.
struct DrawingPlace {
    explicit DrawingPlace(const Object& object);
    bool operator<(const DrawingPlace& other) const;

    int layer;  // its own, or that of the nearest object above that has one
    float depth;
    int treeOrder;
};

// Shows the part of the world around its object, without perspective. Several may draw in one frame, one over the
// other.
class Camera : public Component {
public:
    // Half the height that is seen, in units of the world. With 0 it sees the screen itself, as canvases do: a unit is
    // a pixel, counted from the lower left corner.
    float Size() const { return _size; }
    void SetSize(float size) { _size = size; }
    int Order() const { return _order; }  // the lowest draws first
    void SetOrder(int order) { _order = order; }
    bool Sees(const DrawingPlace& place) const;                               // by its layer and depth
    void SetLayers(std::vector<int> layers) { _layers = std::move(layers); }  // those that it draws; none for all
    // What it begins with, instead of what the cameras before it have drawn; see-through for none.
    void SetBackground(Color color) { _background = color; }

    // In place of the screen, as long as it is set.
    void SetTarget(std::shared_ptr<Texture> target) { _target = std::move(target); }

    void Fields(FieldList& list) override;

    Rect View() const;                     // what it sees of the world
    Vec2 WorldToScreen(Vec2 point) const;  // in pixels from the lower left corner; of its target, if it has one
    Vec2 ScreenToWorld(Vec2 pixel) const;
    Vec2 Pixels() const;  // the size of what it draws to

    static void DrawAll(Painter& painter);  // for the frame driver

private:
    friend class Renderer;
    static std::vector<Renderer*>& Renderers();  // all that are running
    static std::vector<Camera*>& Running();
    void Enabled() override;
    void Disabled() override;
    void Draw(Painter& painter) const;

    float _size = 5;
    int _order = 0;
    std::vector<int> _layers;
    Color _background{0, 0, 0, 0};
    float _near = -500, _far = 500;  // depths that it sees, from its own
    std::shared_ptr<Texture> _target;
};

}  // namespace engine
