/*
 * Shows one of two hearts, depending on whether lives are infinite.
 */
#include "ui/components/LifePanel.h"

#include "engine/scene/Fields.h"

namespace ui {

COMPONENT(LifePanel, Component, _brokenHeart, _infinityHeart)

void LifePanel::Load(bool isInfinite) {
    _brokenHeart->SetActive(!isInfinite);
    _infinityHeart->SetActive(isInfinite);
}

}  // namespace ui
