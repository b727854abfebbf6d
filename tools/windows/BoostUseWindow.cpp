/*
 * Opens the window for using a booster, with the maul as the example.
 */
#include "ui/windows/shop/BoostUseWindow.h"

#include "windows/Sample.h"

using game::library::BoostLibrary;

static const windows::Sample boostUse{
    "BoostUseWindow", [] { ui::OpenBoostUseWindow(*BoostLibrary::Instance()->GetItem(BoostLibrary::ID_MAUL)); }, "Ok"};
