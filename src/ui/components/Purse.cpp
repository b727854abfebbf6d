/*
 * Writes the purse's shown number of keys into a label, once on enabling and again at each change.
 */
#include "ui/components/Purse.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(KeysCounter, Component, _count)

void KeysCounter::Enabled() {
    auto show = [this] { _count->SetText(std::to_string(Purse::Instance()->ShownKeys())); };
    _changes = Purse::Instance()->OnChanged.Add(show);
    show();
}

}  // namespace ui
