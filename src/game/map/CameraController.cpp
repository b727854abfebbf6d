/*
 * Moves and zooms the map's camera within given bounds, by fingers, by the wheel or on request.
 * Once activated, each frame moves, then zooms, then reports borders. A glide after a drag and a
 * requested move share _target, _remaining and _progress; _isMovingToPoint tells them apart, and
 * _progress below 0 means that neither runs. _goal is the place to return to when the view is
 * reset.
 */
#include "game/map/CameraController.h"

#include <algorithm>
#include <cmath>

#include "core/Juggler.h"
#include "engine/Clock.h"
#include "engine/Screen.h"
#include "engine/canvas/BoxCollider.h"
#include "engine/canvas/Fingers.h"
#include "game/library/ControlLibrary.h"
#include "ui/framework/ScreenWatcher.h"

namespace game::map {

using engine::Fingers;
using engine::Rect;
using engine::Vec2;

static constexpr float INERTIA_COEFFICIENT = 2.5f;
static constexpr float BORDER_HEIGHT = 3.5f;
static constexpr float SECONDS_TO_REST = 0.1f;  // a finger that rests for longer has stopped the map

CameraController::CameraController(engine::Camera& camera) : _camera(&camera) {
    const auto controls = library::ControlLibrary::Instance()->Client();
    _wheelStep = controls->camera.zoomWheelSensitivity;
    _canZoom = controls->camera.enableZoom;
}

// A second call while frames are running only replaces the bounds; the view isn't reset, and
// nothing is subscribed twice.
void CameraController::Activate(const Rect& bounds) {
    _bounds = bounds;
    if (_frames) return;
    isPillowDragging = false;  // who has left in the middle of one never heard of its end
    _fingers = Fingers::Instance().OnDown.Add([this](auto& finger) {
        if (_isMovingToPoint && finger.overInterface) return;  // the move waits, and goes on
        Stop();
        EndAutoMove();
    });
    ResetCameraData();
    _frames = core::Juggler::AddUpdateHandler([this] { Update(); });
}

// Locks are counted for each holder, so one with a count of 2 has to remove it twice. An unknown
// holder is ignored. While an entry is left, the map gets no fingers and no zoom, but requested
// moves go on.
void CameraController::RemoveInteractionLock(const void* holder) {
    auto lock = _locks.find(holder);
    if (lock != _locks.end() && --lock->second == 0) _locks.erase(lock);
}

void CameraController::LockRaycast(bool locked) {
    _camera->object.Get<engine::PointerRaycaster>()->SetEnabled(!locked);
}

// ---- What is seen

// The widest view is just as wide as the part, or as high where that is less.
void CameraController::ResetCameraData() {
    const Vec2 screen = engine::Screen::Instance().Size();
    // Bounds of 10 by 40 on a screen of 1000 by 2000: min(20, 40) / 2 = 10, a view of 10 by 20. On
    // a vertical screen _closest is then 4.5. The camera goes back to the widest view, so an
    // earlier zoom is lost.
    _widest = std::min(_bounds.width * screen.y / screen.x, _bounds.height) / 2;
    _closest = _widest * (ui::ScreenWatcher::Instance()->IsVertical() ? 0.45f : 0.67f);
    _camera->SetSize(_widest);
    Place(_goal);
    if (!_isMovingToPoint) return;
    _target = Position();  // it is there, but the move still ends in its own time
    _remaining = {};
}

Vec2 CameraController::ViewSize() const {
    const Vec2 screen = engine::Screen::Instance().Size();
    return {2 * _camera->Size() * screen.x / screen.y, 2 * _camera->Size()};
}

Vec2 CameraController::Clamped(Vec2 position) const {
    const Vec2 half = ViewSize() * 0.5f;
    // A view larger than the bounds leaves from above to, which std::clamp doesn't allow. It is
    // then held at the left or lower edge: bounds from 0 to 10 and a view 12 wide give 6 and 4, so
    // x is 6.
    auto clamp = [](float value, float from, float to) { return from < to ? std::clamp(value, from, to) : from; };
    return {clamp(position.x, _bounds.x + half.x, _bounds.x + _bounds.width - half.x),
            clamp(position.y, _bounds.y + half.y, _bounds.y + _bounds.height - half.y)};
}

void CameraController::Place(Vec2 position) {
    const Vec2 clamped = Clamped(position);
    _camera->object.transform.SetPosition({clamped.x, clamped.y, _camera->object.transform.Position().z});
}

void CameraController::CheckBorders() {
    const float half = _camera->Size(), y = Position().y;
    // With bounds from 0 to 40 and a size of 10, the top counts as reached above y = 28.25 and the
    // bottom below 11.75. A low part can be at both.
    const bool isAtTop = y + half > _bounds.y + _bounds.height - BORDER_HEIGHT / 2;
    const bool isAtBottom = y - half < _bounds.y + BORDER_HEIGHT / 2;
    if (isAtTop == _isAtTop && isAtBottom == _isAtBottom) return;
    _isAtTop = isAtTop;
    _isAtBottom = isAtBottom;
    OnBordersChanged();
}

// ---- Moves

void CameraController::MoveCameraToPoint(Vec2 target, bool immediately) {
    // Kept as asked, not clamped, so that a later reset with more room can get closer to it. A new
    // move replaces a running one without a report of its end.
    _goal = target;
    _target = Clamped(target);
    _isMovingToPoint = true;
    if (immediately) {
        Place(target);
        return EndAutoMove();
    }
    _remaining = _target - Position();
    _progress = 0;
}

// Halts a move or glide but leaves _isMovingToPoint set, so EndAutoMove has to follow for the end
// to be reported.
void CameraController::Stop() {
    if (_isMovingToPoint) _goal = Position();  // it doesn't get there
    _progress = -1;
    _remaining = {};
}

void CameraController::EndAutoMove() {
    // The flag is cleared before Stop, which therefore leaves _goal at the point asked for.
    // Listeners come last, so a move that they start isn't wiped. They hear of interrupted moves
    // as well as finished ones.
    if (!std::exchange(_isMovingToPoint, false)) return;
    Stop();
    OnCameraMoveEnd();
}

void CameraController::Update() {
    Move();
    if (_canZoom) Zoom();
    // Comes last, to judge the view as this frame leaves it.
    CheckBorders();
}

std::vector<engine::Pointer> CameraController::FingersOnMap(size_t count) const {
    if (!_locks.empty()) return {};
    auto fingers = Fingers::Instance().Touching(isPillowDragging);
    // Any other number of fingers counts as none, so a second finger ends a drag.
    if (fingers.size() != count) fingers.clear();
    return fingers;
}

// Where nothing zooms, two fingers and the wheel scroll, too.
Vec2 CameraController::DragOf(const std::vector<engine::Pointer>& fingers) const {
    const float pinch = _canZoom || !_locks.empty() ? 1 : Fingers::Instance().Pinch(FingersOnMap(2), _wheelStep);
    // A ratio of 0.9 becomes a drag of 0.1 upwards, which takes the camera down by 0.1.
    if (std::abs(1 - pinch) > 0.001f) return {0, 1 - pinch};
    return fingers.empty() ? Vec2() : Fingers::Drag(fingers, *_camera);
}

void CameraController::Move() {
    const auto fingers = FingersOnMap(1);
    const Vec2 drag = DragOf(fingers);
    const bool isDragged = std::max(std::abs(drag.x), std::abs(drag.y)) > 0.001f;
    // Grows only while a single finger lies still; past the limit Stop drops the stored glide, so
    // letting go then leaves the map where it is.
    _restsFor = isDragged || fingers.empty() ? 0 : _restsFor + engine::Clock::Instance().Delta();
    if (_restsFor > SECONDS_TO_REST || (_isMovingToPoint && !fingers.empty())) Stop();
    if (isDragged) {
        // Has to come before the lines below, because it calls Stop, which would clear the glide
        // they set up.
        EndAutoMove();
        // The camera goes against the drag, so the map follows the finger.
        Place(Position() - drag);
        // How far it glides once the finger has gone: as fast as in the last frame that the finger was there for.
        if (fingers.empty() || fingers[0].down) _remaining = drag * -INERTIA_COEFFICIENT;
        // A drag of 0.2 leaves -0.5 to glide. The target isn't clamped; Place holds the camera at
        // the border instead.
        _target = Position() + _remaining;
        _progress = 0;
        _goal = Position();
    }
    // While the finger is down the glide stays ready but doesn't run.
    if (!fingers.empty()) return EndAutoMove();
    if (_progress < 0) return;
    if (_isMovingToPoint && !Fingers::Instance().Touching(true).empty()) return;  // what is tapped stays there
    // What remains shrinks faster as _progress grows. With steps of 0.1, a distance of 10 becomes
    // 10, 9, 7.2, 5.04 and so on, and is almost nothing when _progress reaches 1.
    _remaining = _remaining * (1 - _progress);
    Place(_target - _remaining);
    // A glide takes the goal along; a requested move keeps its own, so a reset on the way still
    // leads there.
    if (!_isMovingToPoint) _goal = Position();
    _progress += engine::Clock::Instance().SmoothDelta();
    if (_progress < 1) return;
    // Set here because EndAutoMove returns at once after a mere glide, without Stop, and before it
    // because listeners may start the next move.
    _progress = -1;
    EndAutoMove();
}

void CameraController::Zoom() {
    if (!_locks.empty()) return;
    const float ratio = Fingers::Instance().Pinch(FingersOnMap(2), _wheelStep);
    if (ratio == 1) return;
    // A ratio above 1 widens the view.
    _camera->SetSize(std::clamp(_camera->Size() * ratio, _closest, _widest));
    // A wider view can reach past the bounds from the same spot, so the position is clamped again.
    Place(Position());
}

}  // namespace game::map
