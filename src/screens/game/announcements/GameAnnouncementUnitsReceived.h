#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/announcements/GameAnnouncementBase.h"
#include <vector>

class Image;
class Image3D;
class Label;

// What a player gets at the start of a turn: their troops parade on a plinth, their number in a ring between them, and
// below it what they are for.
class GameAnnouncementUnitsReceived final : public GameAnnouncementBase {
public:
    void Initialize() override;
    void Open(const GameAnnouncementCall& call) override;
    void Close() override;
    double Duration() const override { return 3; }
    bool ClosesOnTap() const override { return true; }
    void Step() override;

private:
    static std::string Reasons(const Player& player, const UnitHandoutInfo& info);
    void ShowColor(const Player& player);
    void Parade(const Player& player, int units);
    void MakeRoom(int moreLines);
    void Rise();

    Ref<Rectangle> _stage;
    Ref<Label> _unitsLabel, _titleLabel, _descriptionLabel;
    Ref<Image3D> _troop;             // is drawn once and seen many times
    std::vector<Ref<Image>> _pieces; // from the ring outward
    std::vector<float> _ground;      // where they stand
    float _height = 0;               // that the stage is lifted
    bool _isSpotlit = false;         // their land
    bool _coversStatus = false;      // of the match, at the lower edge
    std::vector<Tween> _tweens;
};
