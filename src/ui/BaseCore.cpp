/*
 * Creates the HoverManager with its BaseCore and destroys it here, where its full type is known.
 */
#include "ui/BaseCore.h"
#include "ui/HoverManager.h"

BaseCore::BaseCore() : hoverManager(std::make_unique<HoverManager>(*this)) {}
BaseCore::~BaseCore() = default;
