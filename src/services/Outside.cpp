#include "services/Outside.h"

#include "core/device/Plugins.h"

namespace services {

Outside::Outside(std::shared_ptr<engine::StandIn> standIn) : engine::Outside(standIn) {
    plugins = std::make_shared<core::DesktopPlugins>(std::move(standIn));
}

}  // namespace services
