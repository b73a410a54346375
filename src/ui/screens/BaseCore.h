#pragma once
#include "ui/elements/PartFinder.h"
#include <memory>

class HoverManager;

// What every screen begins with: the way to its parts and the focus on them.
class BaseCore : public PartFinder {
public:
    BaseCore();
    ~BaseCore();
    BaseCore(const BaseCore&) = delete; // a screen is never copied

    const std::unique_ptr<HoverManager> hoverManager;
};
