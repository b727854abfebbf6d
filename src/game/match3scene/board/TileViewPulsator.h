#pragma once
#include "engine/scene/Component.h"
#include "engine/scene/Object.h"

namespace game::match3scene {

// How lively tiles are; a component of the level's scene.
class PulsatorSettings final : public engine::Component {
public:
    PulsatorSettings() { _instance = this; }
    static const PulsatorSettings& Instance();
    void Fields(engine::FieldList& list) override;

    float acc = 7;  // what drives a tile back, for each unit of the impulse's speed
    float slowdownCoef = 0.4f;
    float landVel = 1.5f;
    float swapBackVel = 0.5f;

private:
    static engine::Ref<PulsatorSettings> _instance;
};

// Lets what stands on a tile swing about its place after a push, less and less.
class TileViewPulsator {
public:
    explicit TileViewPulsator(engine::Object& target) : _target(target) {}

    void Reset();
    void AddImpulse(engine::Vec2 velocity);  // up is positive
    void AddScaleImpulse(engine::Vec2 velocity);
    void Update(float seconds);

private:
    // An offset that swings about 0, each time there at `slowdownCoef` of the speed before.
    struct AxisData {
        bool needUpdates = false;
        float pos = 0;

        void AddImpulse(float impulseVel);
        void Update(float seconds);

    private:
        float _vel = 0, _acc = 0, _startPos = 0;  // speed, acceleration and beginning of the present half of a swing
        float _time = 0, _endTime = 0;
    };

    engine::Object& _target;
    AxisData _x, _y, _scaleX, _scaleY;
};

}  // namespace game::match3scene
