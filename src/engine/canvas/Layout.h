#pragma once
#include "engine/canvas/Rectangle.h"
#include "engine/draw/Sprite.h"
#include "engine/draw/Text.h"

namespace engine {

// Gives its active children their places. Of a child's own rectangle only the size counts.
class LayoutGroup : public CanvasPart {
public:
    LayoutGroup();

    void SetMargins(const Border& margins);

    void Fields(FieldList& list) override;

protected:
    void Enabled() override { ContentChanged(); }

    std::vector<Rectangle*> Taking() const;             // the children that take room: the active ones
    static Vec2 SizeOf(Rectangle& child, float width);  // the size that a child wants, at that width if it is above 0
    void Put(Rectangle& child, Vec2 upperLeft, Vec2 size) const;
    Vec2 Inner(Vec2 size) const;  // the room that the margins leave

    Border _margins;
    Align _align = Align::Left;
    VerticalAlign _verticalAlign = VerticalAlign::Top;

private:
    friend class Rectangle;
    friend class SizeFitter;
    virtual void Arrange() = 0;
    // The size that the whole group wants at that width, or at any width if that is 0.
    virtual Vec2 Wanted(float width) = 0;
    bool _arranged = false;
};

// One child after the other.
class LineLayout : public LayoutGroup {
public:
    void SetSpacing(float spacing);

    void Fields(FieldList& list) override;

protected:
    explicit LineLayout(bool vertical) : _vertical(vertical) {}

private:
    struct Line;
    Line Measure(Vec2 room) const;
    void Arrange() override;
    Vec2 Wanted(float width) override;

    const bool _vertical;
    float _spacing = 0;
    // Whether children are made as wide and high as there is room; along the line they share it equally.
    bool _stretchWidth = false, _stretchHeight = false;
};

class HorizontalLayout : public LineLayout {
public:
    HorizontalLayout() : LineLayout(false) {}
};
class VerticalLayout : public LineLayout {
public:
    VerticalLayout() : LineLayout(true) {}
};

// Rows of cells, from the upper left corner.
class GridLayout : public LayoutGroup {
public:
    void Fields(FieldList& list) override;

private:
    size_t Columns(size_t count, float width) const;
    void Arrange() override;
    Vec2 Wanted(float width) override;

    Vec2 _cellSize{100, 100}, _spacing;
    int _columns = 0;  // how many cells a row has; 0: as many as the width takes
};

// What a layout group is to know of a child.
class LayoutElement : public CanvasPart {
public:
    LayoutElement();
    Vec2 MinSize() const { return _minSize; }
    void SetMinSize(Vec2 size);
    // The child's own wishes, for the layout group.
    Vec2 OwnSize(Vec2 current) const;
    Vec2 Enlarged(Vec2 size);

    void Fields(FieldList& list) override;
    void FieldsChanged() override { SizeChanged(); }

private:
    Vec2 _minSize, _own, _given{-1, -1};
};

// Gives its rectangle the size of what is in it: a text, a picture, or the children of a layout group.
class SizeFitter : public CanvasPart {
public:
    SizeFitter();
    void Fields(FieldList& list) override;
    void FieldsChanged() override { SizeChanged(); }

private:
    friend class Rectangle;
    void Enabled() override { SizeChanged(); }
    Vec2 Fit(Vec2 size, bool keepsWidth) const;
    bool _width = true, _height = true;
};

}  // namespace engine
