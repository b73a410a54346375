#pragma once
#include "engine/scene/Tween.h"
#include "screens/game/announcements/GameAnnouncementBase.h"

class Graphic;

// A strip that comes down from the top edge and tells whose turn it is.
class GameAnnouncementTurn final : public GameAnnouncementBase {
public:
    void Initialize() override;
    void Open(const GameAnnouncementCall& call) override;
    double Duration() const override { return 2.5; }

private:
    Ref<Rectangle> _banner;
    Ref<Graphic> _border;
    Tween _in, _out;
};
