#pragma once

namespace ui {

void OpenSettingsWindow();

}  // namespace ui
