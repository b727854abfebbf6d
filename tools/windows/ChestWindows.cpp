/*
 * Two samples, one for each kind of chest, opened without any preparation.
 */
#include "ui/windows/gifts/ChestWindows.h"

#include "windows/Sample.h"

static const windows::Sample ofLevels{"ChestForLevelWindow", [] { ui::OpenChestForLevelWindow(); }},
    ofStars{"ChestForStarsWindow", [] { ui::OpenChestForStarsWindow(); }};
