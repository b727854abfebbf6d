/*
 * Hands out pooled items and takes them back. Each pool owns what it made in one list and keeps
 * the free ones in another, used as a stack.
 */
#include "game/match3scene/gfx/M3Pool.h"

namespace game::match3scene {

void IM3Poolable::Release() { _parentPool->PutInstance(*this); }

// Being local, the list is built by the first pool that registers, even one constructed during
// static initialization.
std::vector<BaseM3Pool*>& BaseM3Pool::AllPools() {
    static std::vector<BaseM3Pool*> pools;
    return pools;
}

BaseM3Pool::BaseM3Pool() { AllPools().push_back(this); }
BaseM3Pool::~BaseM3Pool() { std::erase(AllPools(), this); }

IM3Poolable& BaseM3Pool::TakeInstance() {
    if (_stored.empty()) {
        _instances.push_back(CreateNewInstance());
        _instances.back()->_parentPool = this;
        return *_instances.back();
    }
    IM3Poolable& instance = *_stored.back();
    _stored.pop_back();
    return instance;
}

void BaseM3Pool::PutInstance(IM3Poolable& instance) {
    instance.ClearForPool();
    _stored.push_back(&instance);
}

void BaseM3Pool::DisposeAllInstancesOfAllPools() {
    for (BaseM3Pool* pool : AllPools()) {
        // The pools stay registered and usable, but references taken earlier dangle now.
        pool->_stored.clear();
        pool->_instances.clear();
    }
}

}  // namespace game::match3scene
