// The messages that server and player have for us.
#include "ui/windows/alerts/ErrorWindow.h"
#include "ui/windows/alerts/FatalErrorAlertWindow.h"
#include "ui/windows/alerts/InternetAlertWindow.h"
#include "ui/windows/alerts/SessionAlertWindow.h"
#include "windows/Sample.h"

namespace {

// Lambdas without captures convert to the plain function pointer that a sample keeps.
// InternetAlertWindow comes twice: opened with false it has no button to leave by, so that row has
// null where the first has "Ok".
const windows::Sample messages[] = {
    {"InternetAlertWindow", [] { ui::OpenInternetAlertWindow(); }, "Ok"},
    {"InternetAlertWindow that stays", [] { ui::OpenInternetAlertWindow({}, false); }, nullptr},
    {"SessionErrorWindow", [] { ui::OpenSessionErrorWindow({}); }, "Ok"},
    {"FatalErrorAlertWindow", [] { ui::OpenFatalErrorAlertWindow(10003); }, nullptr},
    {"SessionAlertWindow", [] { ui::OpenSessionAlertWindow(); }, nullptr},
};

}  // namespace
