/*
 * Makes and destroys the hover manager here, where its type is complete.
 */
#include "ui/screens/BaseCore.h"
#include "ui/focus/HoverManager.h"

BaseCore::BaseCore() : hoverManager(std::make_unique<HoverManager>(*this)) {}
BaseCore::~BaseCore() = default;
