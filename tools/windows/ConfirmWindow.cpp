/*
 * Opens three windows that ask before something is done, each with "Cancel" given along.
 */
#include "ui/windows/alerts/ConfirmWindow.h"

#include "windows/Sample.h"

namespace {

const windows::Sample confirmWindow[] = {
    {"ConfirmWindow",
     [] {
         // Only the red button is chosen; the other arguments keep their defaults.
         ui::ConfirmWindow::ConfirmWindowArgs args;
         args.RedConfirmButton = true;
         ui::OpenConfirmWindow(args);
     },
     "Cancel"},
    {"AppQuitWindow", [] { ui::OpenAppQuitWindow({}); }, "Cancel"},
    {"OutOfTurnsConfirmWindow", [] { ui::OpenOutOfTurnsConfirmWindow(true, {}); }, "Cancel"},
};

}  // namespace
