#pragma once

namespace ui {

void OpenSupportPage();  // opens the support page in the browser

}  // namespace ui
