#pragma once
#include <array>

#include "base/Event.h"
#include "engine/motion/Tween.h"
#include "engine/scene/Fields.h"

namespace engine {

// Plays the clips that its template describes, one at a time: each moves fields of the object and of those below along
// keys. What a clip doesn't name stays as it is, and the last pose stays when it ends. The first clip starts by itself.
class Animator : public Component {
public:
    // Both also work while it is disabled: Evaluate shows a single frame then.
    void Play(std::string_view clip, float from = 0);  // `from`: the part of the clip that is skipped, 0 to 1
    void Evaluate();  // shows the clip's pose at once, not only when the frame comes to it

    // Goes over from the present pose to the clip's in so many seconds.
    void CrossFade(std::string_view clip, float seconds);
    void SetSpeed(float speed) { _speed = speed; }

    const std::string& Playing() const { return _name; }  // the clip that was asked for last
    // How much of the clip has been played: 1 at its end, beyond that in a loop. A clip that isn't there has ended.
    float Time() const;
    Event<const std::string&> OnEvent;  // tells the events that stand in clips, by their names

    void Fields(FieldList& list) override;

private:
    using Numbers = std::array<float, 4>;
    struct Key {
        float time = 0;
        Ease ease = Ease::InOutSine;  // how the value moves from the key before to this one
        Numbers numbers{};            // the key's numbers; NaN leaves a number as it is, such as a position's depth
        std::function<void(void* field)> set;  // sets a value that can't be blended, such as a sprite
    };
    struct Track {
        Object* object;  // the object whose field moves; first, since the others point to its parts
        Life::Id life;
        Component* component;  // the component whose field moves; null for the object's own fields
        void* field;
        size_t count;  // how many numbers the field has; 0 if it can't be blended
        std::vector<Key> keys;
        Numbers faded{};           // the field's numbers when a cross-fade began
        const Key* set = nullptr;  // the key that was set last
    };
    struct Clip {
        std::string name, next;  // `next` is played after it
        float length = 0;        // the clip's length in seconds; 0: up to its last key
        bool loop = false;
        std::vector<Track> tracks;
        std::vector<std::pair<float, std::string>> events;

        void Fields(FieldList& list);
        void AddTracks(const FieldSource& from);
        void AddEvents(const FieldSource& from);
        float Length() const;
    };

    void Created() override;
    void Start() override { Evaluate(); }  // what a tween makes is drawn before its first UpdateMotion
    void UpdateMotion() override;
    void Show();
    void TellEvents(float until);

    std::vector<Clip> _clips;
    Clip* _clip = nullptr;
    std::string _name;
    float _speed = 1;
    float _time = 0, _told = 0;  // how many seconds the clip has run, and up to which of them its events have been told
    float _fadeTime = 0, _fadeLength = 0;
    bool _ended = false;
};

}  // namespace engine
