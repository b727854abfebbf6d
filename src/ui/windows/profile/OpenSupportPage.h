#pragma once

namespace ui {

void OpenSupportPage();  // in the browser

}  // namespace ui
