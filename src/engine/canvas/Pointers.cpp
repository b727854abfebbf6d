/*
 * Turns the frame's input events into calls on the components under each pointer. A pointer has a
 * lasting Track, which remembers what it hovers over and which objects took its press, click and
 * drag, so that later events can reach these wherever the pointer has gone. Down fills the track,
 * Move may turn the press into a drag, and Up ends both. All three go through At, which finds the
 * object hit and moves the track on.
 */
#include "engine/canvas/Pointers.h"

#include <algorithm>

#include "engine/Guard.h"
#include "engine/Screen.h"
#include "engine/canvas/BoxCollider.h"
#include "engine/canvas/Canvas.h"

namespace engine {

// The object itself or the nearest above it that listens to this kind of event.
template <class Handler>
static Object* ListenerAt(Object* object) {
    for (; object; object = object->Parent())
        for (auto& component : object->Components())
            if (component->IsRunning() && dynamic_cast<Handler*>(component.get())) return object;
    return nullptr;
}

template <class Handler>
static void Tell(Ref<Object> listener, void (Handler::*what)(const PointerEvent&), const PointerEvent& event) {
    // The listener and its number of components are read anew in each round, since a handler may
    // remove either.
    for (size_t i = 0; listener && i < listener->Components().size(); ++i) {
        Component& component = *listener->Components()[i];
        auto* handler = component.IsRunning() ? dynamic_cast<Handler*>(&component) : nullptr;
        if (handler) Guarded([&] { (handler->*what)(event); });
    }
}

void Pointers::Run(Input& input) {
    using Kind = InputEvent::Kind;
    _told = 0;
    for (auto& event : input.Events()) {
        ++_told;
        if (event.kind == Kind::Down) {
            Down(Of(event.pointer), event.position);
            for (auto& pointer : input.Pointers())
                if (pointer.id == event.pointer) pointer.overInterface = Of(event.pointer).pressedSomething;
        }
        if (event.kind == Kind::Move) Move(Of(event.pointer), event.position);
        if (event.kind == Kind::Up) Up(Of(event.pointer), event.position);
        if (event.kind == Kind::Wheel) {
            PointerEvent turned{0, event.position, {}, {}, Find(event.position), event.wheel};
            Tell(ListenerAt<WheelHandler>(turned.hit), &WheelHandler::OnWheel, turned);
        }
    }
    // What is below a mouse that rests may move away.
    for (auto& track : _tracks)
        if (track.pointer == 0 && !track.down) Move(track, track.position);
}

Pointers::Track& Pointers::Of(int pointer) {
    for (auto& track : _tracks)
        if (track.pointer == pointer) return track;
    // Tracks are never removed, and a deque leaves references to its elements valid when it grows
    // at the end, so a Track& outlives the arrival of another pointer.
    Track& track = _tracks.emplace_back();
    track.pointer = pointer;
    return track;
}

float Pointers::DragThreshold() {
    const Vec2 screen = Screen::Instance().Size();
    // On a screen of 1920 by 1080 that makes 21.6 pixels.
    return std::min(screen.x, screen.y) * 0.02f;
}

Object* Pointers::Find(Vec2 screenPoint) {
    if (Object* found = Canvas::Find(screenPoint)) return found;
    BoxCollider* behind = PointerRaycaster::Find(screenPoint);
    return behind ? &behind->object : nullptr;
}

PointerEvent Pointers::At(Track& track, Vec2 position) {
    // To be called once per event: it stores the new position, and a second call would give a
    // delta of zero.
    const Vec2 delta = position - std::exchange(track.position, position);
    return {track.pointer, position, track.pressedAt, delta, Find(position), 0};
}

void Pointers::Down(Track& track, Vec2 position) {
    // Both are set before At, so a press has no delta from where the pointer was last seen.
    track.pressedAt = track.position = position;
    const PointerEvent event = At(track, position);
    track.pressedSomething = event.hit != nullptr;
    track.down = true;
    track.dragging = false;
    Hover(track, event);
    Guarded([&] { onPress(event.hit); });
    // These may be different objects: with a button in a scroll view, the button can take the
    // press and the click while the scroll view takes the drag.
    track.pressed = ListenerAt<PointerDownHandler>(event.hit);
    track.clicked = ListenerAt<PointerClickHandler>(event.hit);
    track.dragged = ListenerAt<DragHandler>(event.hit);
    Tell(track.pressed, &PointerDownHandler::OnPointerDown, event);
    Tell(track.dragged, &DragHandler::OnMayDrag, event);
}

void Pointers::Move(Track& track, Vec2 position) {
    const PointerEvent event = At(track, position);
    if (track.down || track.pointer == 0) Hover(track, event);
    if (!track.down || !track.dragged) return;
    if (!track.dragging && (position - track.pressedAt).Length() >= DragThreshold()) {
        track.dragging = true;
        // The drag takes the press from another object, which hears of the release now; the
        // exchange keeps Up from telling it again. An object that has both keeps its press.
        if (track.pressed != track.dragged)
            Tell(std::exchange(track.pressed, nullptr), &PointerUpHandler::OnPointerUp, event);
        if (track.clicked != track.dragged) track.clicked = nullptr;
        Tell(track.dragged, &DragHandler::OnBeginDrag, event);
    }
    if (track.dragging) Tell(track.dragged, &DragHandler::OnDrag, event);
}

void Pointers::Up(Track& track, Vec2 position) {
    if (!std::exchange(track.down, false)) return;
    const PointerEvent event = At(track, position);
    Tell(track.pressed, &PointerUpHandler::OnPointerUp, event);
    // The listener counts, not the object hit: pressed on a button's label and released on its
    // icon, it is still a click.
    if (track.clicked && track.clicked == ListenerAt<PointerClickHandler>(event.hit))
        Tell(track.clicked, &PointerClickHandler::OnPointerClick, event);
    if (track.dragging) Tell(track.dragged, &DragHandler::OnEndDrag, event);
    // A lifted finger is nowhere, so it leaves all that it was over. The mouse stays where it is.
    if (track.pointer != 0) {
        PointerEvent away = event;
        away.hit = nullptr;
        Hover(track, away);
    }
}

// `over` stands in the order from the object hit up to the root.
void Pointers::Hover(Track& track, const PointerEvent& event) {
    if (track.over.empty() ? !event.hit : event.hit && track.over.front() == event.hit) return;
    auto& before = track.left;
    std::swap(before, track.over);
    track.over.clear();
    for (Object* object = event.hit; object; object = object->Parent()) track.over.push_back(object);
    auto in = [](auto& list, auto& object) { return std::ranges::find(list, object) != list.end(); };
    // From A to B in the same panel, only A hears an exit and only B an enter, as the panel is in
    // both lists. Exits run outwards from the innermost object, enters inwards from the root.
    for (size_t i = 0; i < before.size(); ++i)
        if (!in(track.over, before[i])) Tell(before[i], &PointerExitHandler::OnPointerExit, event);
    for (size_t i = track.over.size(); i-- > 0;)
        if (!in(before, track.over[i])) Tell(track.over[i], &PointerEnterHandler::OnPointerEnter, event);
}

}  // namespace engine
