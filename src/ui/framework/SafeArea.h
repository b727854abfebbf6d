#pragma once
#include <array>

#include "engine/canvas/Rectangle.h"

namespace ui {

// What moves by itself gets the way to go, and adds it to its own place.
class ISafeAreaMoveHandler {
public:
    virtual void SetOffset(engine::Vec2 offset) = 0;

protected:
    ~ISafeAreaMoveHandler() = default;
};

// Keeps a part of the HUD clear of the screen's cut-outs and system bars.
class SafeArea final : public engine::CanvasPart {
public:
    enum class ESide : uint8_t { None = 0, Left = 1, Right = 2, Top = 4, Bottom = 8 };
    enum class EType : uint8_t {
        Move,  // moves the part away from the sides, by as much as is covered there
        Fill,  // makes the part as large as what nothing covers
    };

    void SetMoveHandler(ISafeAreaMoveHandler& handler) { _safeAreaMoveHandler = &handler; }

    // The corners in pixels: lower left, upper left, upper right, lower right.
    static std::array<engine::Vec2, 4> GetSafeAreaCorners();

    void Apply();  // adapts to the screen; called by itself at the start and when the screen changes
    void Fields(engine::FieldList& list) override;

private:
    void Created() override { _initPosition = rectangle.AnchoredPosition(); }
    void Start() override;
    engine::Vec2 WayToGo() const;
    bool Has(ESide side) const { return (static_cast<int>(_side) & static_cast<int>(side)) != 0; }

    ESide _side = ESide::None;
    EType _type = EType::Move;
    engine::Vec2 _initPosition;
    // What moves by itself, on the same object; null: this moves the object.
    ISafeAreaMoveHandler* _safeAreaMoveHandler = nullptr;
    Subscription _screen;
};

}  // namespace ui
