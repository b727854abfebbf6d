#pragma once
#include <unordered_map>

#include "base/Event.h"
#include "engine/draw/Camera.h"
#include "engine/input/Input.h"
#include "ui/framework/GameWindowManager.h"

namespace game::map {

// Moves the map's camera under fingers, wheel and code, and never shows what lies beside the art.
class CameraController final : public ui::IMapCamera {
public:
    explicit CameraController(engine::Camera& camera);

    Event<> OnCameraMoveEnd;  // an automatic move is over, whatever ended it
    Event<> OnBordersChanged;
    bool IsAtTop() const { return _isAtTop; }  // whether the upper edge of the map's part is in sight
    bool IsAtBottom() const { return _isAtBottom; }

    void Activate(const engine::Rect& bounds);
    void Deactivate() { _frames = _fingers = nullptr; }
    void ResetCameraData();  // computes all anew for a screen of another shape
    void MoveCameraToPoint(engine::Vec2 target, bool immediately);
    // Where the camera was sent or dragged to, even if an edge keeps it from there.
    engine::Vec2 Goal() const { return _goal; }

    void AddInteractionLock(const void* holder) override { ++_locks[holder]; }
    void RemoveInteractionLock(const void* holder) override;
    void LockRaycast(bool locked);  // `locked`: no node or statue can be touched

    // A drag that has begun on a node or a statue runs: so it scrolls.
    bool isPillowDragging = false;
    int pillowDragMoves = 0;  // of all such drags, until now

private:
    void Update();
    void Move();
    void Zoom();
    engine::Vec2 DragOf(const std::vector<engine::Pointer>& fingers) const;
    void CheckBorders();
    engine::Vec2 Clamped(engine::Vec2 position) const;
    engine::Vec2 ViewSize() const;
    engine::Vec2 Position() const { return _camera->object.transform.Position().xy(); }
    void Place(engine::Vec2 position);
    void Stop();
    void EndAutoMove();
    std::vector<engine::Pointer> FingersOnMap(size_t count) const;

    engine::Ref<engine::Camera> _camera;
    engine::Rect _bounds;
    float _widest = 1, _closest = 1;  // the largest and the smallest size of the camera
    float _wheelStep;
    bool _canZoom;

    // A glide or an automatic move: what is left of it, and how far it has come, from 0 to 1.
    engine::Vec2 _goal, _target, _remaining;
    float _progress = -1;
    bool _isMovingToPoint = false;
    float _restsFor = 0;  // how long a finger has been on the map without a move, in seconds

    bool _isAtTop = false, _isAtBottom = false;
    std::unordered_map<const void*, int> _locks;
    Subscription _frames, _fingers;
};

}  // namespace game::map
