/*
 * Disposes of children before their parent; a component's own clean-up waits until its object is
 * destroyed and Destroyed() calls Finish().
 */
#include "core/util/TObject.h"

namespace core {

void IObject::SetParent(IObject* parent) {
    if (_parent) std::erase(_parent->_children, Self());
    _parent = parent ? parent->Self() : nullptr;
    if (parent) parent->_children.push_back(Self());
}

void IObject::DisposeChildren() {
    // Goes over a copy, as a child's clean-up may change the list.
    for (auto& child : std::vector(_children))
        if (child) child->Dispose();
}

void IObject::Finish() {
    if (_disposed) return;
    PerformDispose();
    _disposed = true;
}

void TObject::Dispose() {
    if (Disposed()) return;
    DisposeChildren();
    Finish();
}

void TMonoObject::Dispose() {
    DisposeChildren();
    engine::Destroy(&object);
}

}  // namespace core
