#pragma once
#include "engine/base/Rect.h"
#include <glm/glm.hpp>
#include <span>
#include <string_view>
#include <utility>
#include <vector>

class Material;
class Territory;

// What the board in play asks of the match screen around it: the battle display, header, footer, chats, announcements,
// tutorial and assistant. Each does nothing by default, so the board also plays without them.
class MapScreen {
public:
    using Pairs = std::span<const std::pair<Territory*, Territory*>>; // arrows, each from the first to the second
    virtual ~MapScreen() = default;

    // The battle display.
    virtual void StartBattle() {}            // between the two selected territories
    virtual void CheckIfCloseAttackTray() {} // when nothing is left to fight for
    virtual void CloseBattle() {}            // the panels of attacker and defender
    virtual bool IsAttackTrayOpen() const { return false; }
    virtual bool IsAttacking() const { return false; }        // an accepted attack isn't over yet
    virtual bool IsAttackInSequence() const { return false; } // the tray ignores the player for a moment
    virtual bool IsDiceOpen() const { return false; }
    virtual bool IsDiceInSequence() const { return false; }
    virtual bool IsBattleShowing() const { return false; } // the panels of attacker and defender
    virtual void SetArrowMaterial(Material& curved) {}     // of the battle's own arrows

    // What everyone sees on the board. isMaster: tell the other devices too.
    virtual void TriggerSelection(bool isMaster, std::span<Territory* const> countries) {}
    virtual void TriggerSelectionClear(bool isMaster) { TriggerSelection(isMaster, {}); }
    virtual std::span<Territory* const> CountrySelection() const { return {}; } // what the acting player last showed
    virtual void TriggerArrowsFortify(bool isMaster, bool isFlat, Pairs path) {}
    virtual void TriggerArrowsClear(bool isMaster) {}
    virtual void TriggerLabelOnCountry(bool isMaster, Territory& country, std::string_view text, const glm::vec4& color,
                                       double delay = 0)
    {
    }

    // What lies around the board. The margins of the canvas that are covered by it count from the edges.
    struct Margins {
        float left = 0, top = 0, right = 0, bottom = 0;
    };
    virtual Margins Covered() const { return {}; }
    virtual bool IsFree(const Rect& pixels) const { return true; } // of the window: whole, and below no player's face
    virtual void SetHeaderButtonsVisible(bool visible) {}
    virtual void SetFooterVisible(bool visible) {}
    virtual void SetStatsButtonEnabled(bool enabled) {} // disabled: also closed
    virtual void DisableContinentView() {}              // the board left the view of the continents by itself
    virtual void CloseChats() {}
    virtual bool IsChatOpen() const { return false; }
    virtual bool HasAnnouncement() const { return false; } // shown or waiting; a pause is one too
    virtual bool IsTutorialOpen() const { return false; }  // or just opening or closing
    virtual bool IsAssistantAdvising() const { return false; }
    virtual void OnBoardTouched() {} // in each frame of it: the player is there
    virtual void FocusMap() {}       // on TVs, gives the focus to the board's button
};
