#pragma once
#include "engine/content/Assets.h"

// For templates that ask for nothing beside themselves.
struct NoAssets : engine::Assets {
    std::shared_ptr<void> FindAny(const std::type_info&, std::string_view) override { return nullptr; }
};
