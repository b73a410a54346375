#pragma once
#include "match/board/Territory.h"
#include <string>

// What the assistant tells the player: a sentence, and where it points.
struct AIAdvice {
    enum class TargetType { None = 0, SourceTerritory = 1, SourceAndTargetTerritory = 2, TargetUI = 3 };
    enum class Button { none, nextPhase, cards }; // of the match screen

    std::string header, message;
    std::string tooltipID; // of a help text beside the message, or empty
    Ref<Territory> sourceTerritory, targetTerritory;
    Button targetUI = Button::none;

    TargetType GetTargetType() const
    {
        if (sourceTerritory)
            return targetTerritory ? TargetType::SourceAndTargetTerritory : TargetType::SourceTerritory;
        return targetUI == Button::none ? TargetType::None : TargetType::TargetUI;
    }
    // Both point at the same, whatever they say about it.
    bool IsEquivalent(const AIAdvice& other) const
    {
        return sourceTerritory == other.sourceTerritory && targetTerritory == other.targetTerritory &&
               (sourceTerritory || targetUI == other.targetUI);
    }
};
