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

    int layer;  // the object's own layer, or that of the nearest object above that has one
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
    bool Sees(const DrawingPlace& place) const;  // whether the camera shows what stands there, by its layer and depth
    // The layers that the camera draws; an empty list: all.
    void SetLayers(std::vector<int> layers) { _layers = std::move(layers); }
    // The colour with which the camera begins, in place of what others have drawn before it; transparent: it draws over
    // that.
    void SetBackground(Color color) { _background = color; }

    // The texture into which the camera draws in place of the screen; null: the screen.
    void SetTarget(std::shared_ptr<Texture> target) { _target = std::move(target); }

    void Fields(FieldList& list) override;

    Rect View() const;                     // the part of the world that the camera sees
    Vec2 WorldToScreen(Vec2 point) const;  // the point in pixels from the lower left corner of what the camera draws to
    Vec2 ScreenToWorld(Vec2 pixel) const;
    Vec2 Pixels() const;  // the size in pixels of what the camera draws to

    static void DrawAll(Painter& painter);  // called by the frame driver

private:
    friend class Renderer;
    static std::vector<Renderer*>& Renderers();  // all renderers that are running
    static std::vector<Camera*>& Running();
    void Enabled() override;
    void Disabled() override;
    void Draw(Painter& painter) const;

    float _size = 5;
    int _order = 0;
    std::vector<int> _layers;
    Color _background{0, 0, 0, 0};
    float _near = -500, _far = 500;  // the nearest and the farthest depth that the camera sees, from its own
    std::shared_ptr<Texture> _target;
};

}  // namespace engine
