#pragma once

namespace ui {

// The day's rewards for watched adverts.
void OpenDailyAdsTVWindow();

}  // namespace ui
