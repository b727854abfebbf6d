#pragma once
#include <array>
#include <typeinfo>

#include "base/Event.h"
#include "engine/scene/Object.h"

namespace engine {

struct Border;

// Where an object stands on its canvas, and how large it is. Two anchors tie it to points of its parent's rectangle,
// and it keeps its distance to them. All of it is computed when it is read: after a change the next reading has the new
// values, also of what a layout group places.
class Rectangle : public Component, private Placement {
public:
    Rectangle();
    static Rectangle* Of(const Object& object);  // the object's rectangle; null if it has none
    Rectangle* Parent() const;

    // Anchors are points of the parent, from its lower left corner, (0, 0), to its upper right one, (1, 1).
    Vec2 AnchorMin() const { return _anchorMin; }
    Vec2 AnchorMax() const { return _anchorMax; }
    void SetAnchors(Vec2 min, Vec2 max);
    // The point of the rectangle that its position means, and about which it is turned and scaled.
    Vec2 Pivot() const { return _pivot; }
    void SetPivot(Vec2 pivot);

    Vec2 AnchoredPosition() const;  // the pivot's place, seen from the same point of the room between the anchors
    void SetAnchoredPosition(Vec2 position);
    Vec2 SizeDelta() const;  // how much larger the rectangle is than the room between its anchors
    void SetSizeDelta(Vec2 delta);
    Vec2 OffsetMin() const;  // how far the lower left corner is from its anchor
    Vec2 OffsetMax() const;
    void SetOffsets(Vec2 min, Vec2 max);

    Vec2 Size() const;
    void SetSize(Vec2 size);                   // gives the rectangle this size, whatever its anchors are
    Rect Area() const;                         // the rectangle in its own space, where the pivot is (0, 0)
    std::array<Vec2, 4> WorldCorners() const;  // lower left, upper left, upper right, lower right
    bool Contains(Vec2 worldPoint) const;
    Vec2 ScreenToLocal(Vec2 pixel) const;
    Vec2 LocalToScreen(Vec2 point) const;

    // What else is on the same object: the Graphic, the Mask, the LayoutGroup; null if there is none. An object has one
    // of each kind at most.
    template <class Kind>
    Kind* Part() const;

    void Fields(FieldList& list) override;
    void FieldsChanged() override;

    // Calls the handler during a frame's layout when the size has changed since the last layout, or since this call.
    [[nodiscard]] Subscription WatchSize(std::function<void()> handler);
    static void TellSizes();  // called by the canvas: tells who watches a size that has changed

private:
    friend class CanvasPart;
    friend class LayoutGroup;  // a layout group sets its children's places

    // A part is found by this variable's address, one for each Kind: that is cheaper than a cast.
    template <class Kind>
    static inline char kindMark = 0;
    struct KnownPart {
        const void* kind;
        void* part;
    };
    void AddPart(KnownPart added, const std::type_info& kind);

    void SetAnchor(std::string words);
    void SetMargins(Border margins);
    void Resolve() override;
    void Move(Vec2 position) override;
    void ParentChanged() override { SizeOutdated(); }
    void ChildrenChanged() override;

    void Current() const;
    void Outdate();  // this rectangle's size has to be computed anew, and with it all below
    void OutdateChildren();
    void SizeOutdated();     // the same, and a layout group around the rectangle has to place its children anew
    void ContentOutdated();  // what is inside the rectangle may want another size or place
    Vec2 Fitted(Vec2 size, bool keepsWidth = false) const;
    void Place();

    Vec2 _anchorMin{0.5f, 0.5f}, _anchorMax{0.5f, 0.5f}, _pivot{0.5f, 0.5f}, _anchoredPosition, _sizeDelta{100, 100};
    Rect _room;  // the room between the anchors, in the parent's space
    Vec2 _size, _toldSize;
    // Whether _room, _size and the transform's position hold; if they don't, nothing below is current either.
    bool _current = false;
    bool _watched = false;
    Event<> _onSize;
    std::vector<KnownPart> _parts;
};

template <class Kind>
Kind* Rectangle::Part() const {
    for (const KnownPart& known : _parts)
        if (known.kind == &kindMark<Kind>) return static_cast<Kind*>(known.part);
    return nullptr;
}

// The base of components that work with their object's rectangle. An object without one gets it.
class CanvasPart : public Component {
public:
    CanvasPart();
    Rectangle& rectangle;

    void FieldsChanged() override { ContentChanged(); }

protected:
    // For the constructor of a class that others are to find by Rectangle::Part, by itself or as a base:
    // BeFoundAs(this).
    template <class Kind>
    void BeFoundAs(Kind* self);

    void ContentChanged() { rectangle.ContentOutdated(); }  // what the component shows may want another size
    void SizeChanged() { rectangle.SizeOutdated(); }        // the component's rectangle may get another size
};

template <class Kind>
void CanvasPart::BeFoundAs(Kind* self) {
    rectangle.AddPart({&Rectangle::kindMark<Kind>, self}, typeid(Kind));
}

}  // namespace engine
