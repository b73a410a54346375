/*
 * Fills one seat of the pause list and lays it out for a wide or a narrow room. Created finds the
 * parts and has to come first, as the other methods use them unchecked. SetData sets texts and
 * colours while SetNarrow sets places and sizes, so either can be called without the other.
 */
#include "screens/game/pause/GamePauseCard.h"
#include "core/values/ColorUtil.h"
#include "core/values/IntUtil.h"
#include "engine/canvas/Label.h"
#include "match/GameManager.h"

void GamePauseCard::Created()
{
    auto label = [this](const char* path) { return Self().Find(path)->Get<Label>(); };
    _namePanel = Self().Find("namePanel")->Get<Graphic>();
    _robotBackground = Self().Find("namePanel/aiPanel")->Get<Graphic>();
    _nameLabel = label("namePanel/txtName");
    _territoriesLabel = label("Aligner/txtTerritories");
    _continentsLabel = label("Aligner/txtContinents");
    _troopsLabel = label("Aligner/txtTroops");
    _cardsLabel = label("Aligner/txtCards");
}

void GamePauseCard::SetData(const Player* player)
{
    Self().SetActive(player);
    // An empty seat is only hidden: the card keeps its old texts until the next player is set.
    if (!player) return;
    Paint(*player);
    // The name moves right to make place for the robot and gets narrower by nearly as much: 90 +
    // 473 = 563 against 18 + 546 = 564.
    constexpr float afterRobot = 90, atEdge = 18, widthAfterRobot = 473, width = 546;
    _robotBackground->Self().SetActive(player->isAi());
    _nameLabel->Place().SetAnchoredX(player->isAi() ? afterRobot : atEdge);
    _nameLabel->Place().SetWidth(player->isAi() ? widthAfterRobot : width);
    _nameLabel->SetText(player->DisplayName());

    const bool isKnown = !GameManager::isFogOfWar || player->isDevice();
    auto show = [isKnown](Label& label, int number) { label.SetText(isKnown ? IntUtil::ToString(number) : "???"); };
    show(*_territoriesLabel, player->CountriesOwnCount());
    show(*_continentsLabel, player->ContinentsOwnCount());
    show(*_troopsLabel, player->totalUnits());
    _cardsLabel->SetText(IntUtil::ToString(int(player->cards.size())));
}

void GamePauseCard::SetNarrow(bool isNarrow)
{
    constexpr float nameWidth = 582, numbersWidth = 620, nameHeight = 72, numbersHeight = 60;
    // Narrow, name and numbers are stacked: 72 + 60 = 132 high. Wide, they share one line, where
    // 582 + 620 = 1202 leaves 16 of the 1218 between them.
    Place().SetSize(isNarrow ? glm::vec2(640, nameHeight + numbersHeight) : glm::vec2(1218, 80));
    Rectangle &name = _namePanel->Place(), &numbers = *Self().Find("Aligner")->OwnRectangle();
    name.SetAnchors({0, isNarrow ? 1 : 0}, {0, 1});
    name.SetOffsets({0, isNarrow ? -nameHeight : 0}, {nameWidth, 0});
    numbers.SetAnchors({1, 0}, {1, isNarrow ? 0 : 1});
    numbers.SetOffsets({-numbersWidth, 0}, {0, isNarrow ? numbersHeight : 0});
    // GamePause hides the heads of the columns when narrow, so the icons stand in for them.
    for (const Ref<Label>& label : {_territoriesLabel, _continentsLabel, _troopsLabel, _cardsLabel})
        label->Self().Find("icon")->SetActive(isNarrow);
}

void GamePauseCard::Paint(const Player& player)
{
    const glm::vec4 color = player.PlayerColor().UI();
    _namePanel->SetColor(color);
    _nameLabel->OwnMaterial().SetOutline(0.5f, player.PlayerColor().FontOutline());
    for (const Ref<Label>& label : {_territoriesLabel, _continentsLabel, _troopsLabel, _cardsLabel})
        label->SetColor(ColorUtil::Readable(color));
}
