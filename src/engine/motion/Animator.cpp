/*
 * Builds clips from template text and moves object fields along their keys. Clip::Fields reads the
 * keys and events; AddTracks resolves each attribute to a raw field pointer through FieldFinder,
 * and EachKey splits its text. At run time UpdateMotion advances `_time`, Show writes the pose and
 * TellEvents raises what was passed, in that order, so a handler sees the new pose. Play resets
 * the state that these share, and CrossFade builds on it.
 */
#include "engine/motion/Animator.h"

#include <algorithm>
#include <cmath>
#include <limits>

#include "engine/Clock.h"
#include "engine/Guard.h"
#include "engine/scene/Element.h"

namespace engine {

// Finds one field of an object: its own, or that of the first component that has it.
class FieldFinder final : public FieldList {
public:
    // The object's own fields come first; the loop stops at the first component that sets `kind`,
    // which leaves `component` pointing at it, or null for an own field.
    FieldFinder(Object& object, std::string_view name) : _name(name) {
        object.Fields(*this);
        for (size_t i = 0; !kind && i < object.Components().size(); ++i) {
            component = object.Components()[i].get();
            component->Fields(*this);
        }
        if (!kind) throw FieldError(fmt::format("'{}' has no '{}'", object.name, name));
    }
    void Add(std::string_view name, void* value, const FieldKind& kindOfValue, bool) override {
        if (kind || name != _name) return;
        field = value;
        kind = kindOfValue;
    }

    Component* component = nullptr;
    void* field = nullptr;
    std::optional<FieldKind> kind;

private:
    std::string_view _name;
};

// Calls visit(time, words between time and colon, value) for "0: 1, 0.3 OutBack: 2"; a value alone stands at 0.
template <class F>
static void EachKey(std::string_view text, F visit) {
    float last = 0;
    for (std::string_view key : text::Split(text, ',')) {
        const size_t colon = key.find(':');
        if (colon == key.npos) return visit(0.f, std::string_view(), text::Trim(key));
        const std::string_view head = text::Trim(key.substr(0, colon)), time = head.substr(0, head.find(' '));
        auto number = text::ToNumber<float>(time);
        // `last` starts at 0, so negative times are refused too; equal times pass.
        if (!number || *number < last) throw FieldError("expected keys in order, as in 0: 1, 0.3 OutBack: 2");
        last = *number;
        // From "0.3 OutBack: 2" this hands on 0.3, "OutBack" and "2".
        visit(last, text::Trim(head.substr(time.size())), text::Trim(key.substr(colon + 1)));
    }
}

void Animator::Clip::Fields(FieldList& list) {
    list.All("name, next, length, loop", name, next, length, loop);
    list.Add("keys", this, {[](const FieldSource& from, void* clip) { static_cast<Clip*>(clip)->AddTracks(from); }});
    list.Add("events", this, {[](const FieldSource& from, void* clip) { static_cast<Clip*>(clip)->AddEvents(from); }});
}

void Animator::Clip::AddTracks(const FieldSource& from) {
    if (!from.element) throw FieldError("expected an element of its own, not a text");
    FieldSource source = from;
    const Attribute* path = from.element->Find("path");
    source.text = path ? std::string_view(path->value) : ".";
    Object& object = source.Follow();
    for (auto& attribute : from.element->attributes) {
        if (&attribute == path) continue;
        const FieldFinder found(object, attribute.name);
        Track track{&object, object.life.id(), found.component, found.field, static_cast<size_t>(found.kind->numbers),
                    {}};
        EachKey(attribute.value, [&](float time, std::string_view ease, std::string_view value) {
            Key key{time, {}, {}};
            source.text = ease;
            if (!ease.empty()) Read(source, key.ease);
            source.text = value;
            if (track.count > 0) {
                // Numbers that the reader doesn't write stay NaN, and Show leaves those numbers of
                // the field alone.
                key.numbers.fill(std::numeric_limits<float>::quiet_NaN());
                found.kind->read(source, key.numbers.data());
            } else {
                key.set = found.kind->keep(source);
            }
            track.keys.push_back(std::move(key));
        });
        tracks.push_back(std::move(track));
    }
}

void Animator::Clip::AddEvents(const FieldSource& from) {
    EachKey(from.text,
            [this](float time, std::string_view, std::string_view event) { events.emplace_back(time, event); });
}

float Animator::Clip::Length() const {
    // A length that was given wins, even if keys lie beyond it.
    float last = length;
    for (auto& track : tracks)
        if (length == 0) last = std::max(last, track.keys.back().time);
    return last;
}

void Animator::Fields(FieldList& list) {
    Component::Fields(list);
    list.All("speed, clip", _speed, _clips);
}
COMPONENT(Animator)

void Animator::Created() {
    if (_name.empty() && !_clips.empty()) Play(_clips[0].name);
}

void Animator::Play(std::string_view clip, float from) {
    auto found = std::ranges::find(_clips, clip, &Clip::name);
    _clip = found == _clips.end() ? nullptr : &*found;
    _name = clip;
    _fadeLength = 0;
    _ended = false;
    if (!_clip) return logs::Warning("'{}' has no clip '{}'", object.name, clip);
    // Starting at 0.5 of a 2 second clip sets both to 1, so events before that second aren't told.
    _told = _time = from * _clip->Length();
    for (auto& track : _clip->tracks) track.set = nullptr;
}

void Animator::CrossFade(std::string_view clip, float seconds) {
    // Play comes first because it clears `_fadeLength`; the fields still hold the present pose
    // afterwards, as Play writes none of them.
    Play(clip);
    if (!_clip) return;
    _fadeTime = 0;
    _fadeLength = seconds;
    for (auto& track : _clip->tracks)
        if (Life::Alive(track.life))
            std::copy_n(static_cast<const float*>(track.field), track.count, track.faded.begin());
}

float Animator::Time() const {
    const float length = _clip ? _clip->Length() : 0;
    return length > 0 ? _time / length : 1;
}

void Animator::Evaluate() {
    if (_clip) Show();
}

void Animator::UpdateMotion() {
    if (!_clip || _ended) return;
    const float delta = Clock::Instance().Delta() * _speed, length = _clip->Length();
    const bool loops = _clip->loop && length > 0;
    _time += delta;
    // In a 2 second loop, -0.5 becomes 1.5.
    if (_time < 0) _time = loops ? length - std::fmod(-_time, length) : 0;  // backwards, at a negative speed
    _fadeTime += std::abs(delta);
    const bool ends = !loops && _time >= length;
    if (ends) _time = length;
    // A clip shorter than its cross-fade holds its last pose until the fade is over, and only then
    // counts as ended.
    _ended = ends && _fadeTime >= _fadeLength;
    Show();
    const Clip* played = _clip;
    // An event right at the clip's length would miss the half-open range, so the end tells all
    // that is left.
    TellEvents(ends ? std::numeric_limits<float>::max() : _time);
    // A handler may have called Play, which changes `_clip` or clears `_ended`; its choice then
    // stands.
    if (_ended && _clip == played && !played->next.empty()) Play(std::string(played->next));
}

void Animator::Show() {
    const float length = _clip->Length();
    const float time = _clip->loop && length > 0 ? std::fmod(_time, length) : _time;
    for (auto& track : _clip->tracks) {
        if (!Life::Alive(track.life)) continue;
        auto next = std::ranges::find_if(track.keys, [time](const Key& key) { return key.time > time; });
        // Before the first key there is no `last`: numbers aim at the first key's value, other
        // fields are left alone.
        const Key* last = next == track.keys.begin() ? nullptr : &*(next - 1);
        if (track.count == 0) {
            if (!last || std::exchange(track.set, last) == last) continue;
            last->set(track.field);
        } else {
            const Key& to = next == track.keys.end() ? *last : *next;
            const Key& from = last ? *last : to;
            // `to` is strictly later than `time` when the keys differ, so the divisor is above 0;
            // keys at 0 and 2 give 0.25 at 0.5, before easing.
            const float way = &from == &to ? 1 : Eased(to.ease, (time - from.time) / (to.time - from.time));
            const float faded = _fadeTime < _fadeLength ? _fadeTime / _fadeLength : 1;
            auto* numbers = static_cast<float*>(track.field);
            for (size_t i = 0; i < track.count; ++i)
                if (!std::isnan(to.numbers[i]))
                    numbers[i] = Lerp(track.faded[i], Lerp(from.numbers[i], to.numbers[i], way), faded);
        }
        if (track.component)
            track.component->FieldsChanged();
        else
            track.object->transform.MarkMoved();
    }
}

void Animator::TellEvents(float until) {
    const Clip* clip = _clip;
    const float length = clip->Length(), from = std::exchange(_told, until);
    const bool loops = clip->loop && length > 0;
    // Each pass is one loop of the clip. With a length of 2, told from 3.5 to 4.5, it begins at 2
    // and then 4, and an event at 0.2 is told once, for 4.2.
    for (float begin = loops ? std::floor(from / length) * length : 0; begin < until; begin += length) {
        for (auto& [time, name] : clip->events) {
            if (begin + time < from || begin + time >= until) continue;
            Guarded([&, &event = name] { OnEvent(event); });
            // Play in a handler swaps `_clip` or resets `_told`, and the rest of this clip's
            // events no longer apply.
            if (_clip != clip || _told != until) return;  // it plays something else now
        }
        if (!loops) return;
    }
}

}  // namespace engine
