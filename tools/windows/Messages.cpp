// The messages that server and player have for us.
#include "ui/windows/ErrorWindow.h"
#include "ui/windows/FatalErrorAlertWindow.h"
#include "ui/windows/InternetAlertWindow.h"
#include "ui/windows/SessionAlertWindow.h"
#include "windows/Sample.h"

namespace {

const windows::Sample samples[] = {
    {"InternetAlertWindow", [] { ui::OpenInternetAlertWindow(); }, "Ok"},
    {"InternetAlertWindow that stays", [] { ui::OpenInternetAlertWindow({}, false); }, nullptr},
    {"SessionErrorWindow", [] { ui::OpenSessionErrorWindow({}); }, "Ok"},
    {"FatalErrorAlertWindow", [] { ui::OpenFatalErrorAlertWindow(10003); }, nullptr},
    {"SessionAlertWindow", [] { ui::OpenSessionAlertWindow(); }, nullptr},
};

}  // namespace
