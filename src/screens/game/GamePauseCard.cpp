/*
 * Fills the card of one player in the pause view. Created looks up the labels once and has to run
 * before SetData, which may then be called again with another player or with null. Colours are set
 * anew only when the colour id changes, while texts are written each time.
 */
#include "screens/game/GamePauseCard.h"
#include "core/IntUtil.h"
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
    // An empty card forgets its colour, so the next player is painted even if the colour is the
    // same as before.
    if (!player) return _currentColorID.clear();
    if (_currentColorID != player->colorID) Paint(*player);
    constexpr float afterRobot = 90, atEdge = 18, widthAfterRobot = 473, width = 546;
    _robotBackground->Self().SetActive(player->isAi());
    // A robot's name makes room for the picture and gets narrower by about as much: 90 + 473 = 563
    // against 18 + 546 = 564.
    _nameLabel->Place().SetAnchoredX(player->isAi() ? afterRobot : atEdge);
    _nameLabel->Place().SetWidth(player->isAi() ? widthAfterRobot : width);
    _nameLabel->SetText(player->DisplayName());

    // In the fog, land, continents and troops are told only of the player at this device. The
    // number of cards further down stays open for everybody.
    const bool isKnown = !GameManager::isFogOfWar || player->isDevice();
    auto show = [isKnown](Label& label, int number) { label.SetText(isKnown ? IntUtil::ToString(number) : "???"); };
    show(*_territoriesLabel, player->CountriesOwnCount());
    show(*_continentsLabel, player->ContinentsOwnCount());
    show(*_troopsLabel, player->totalUnits());
    _cardsLabel->SetText(IntUtil::ToString(int(player->cards.size())));
}

void GamePauseCard::Paint(const Player& player)
{
    _currentColorID = player.colorID;
    const glm::vec4 color = player.PlayerColor().UI();
    _namePanel->SetColor(color);
    _nameLabel->OwnMaterial().SetOutline(0.5f, player.PlayerColor().FontOutline());
    for (const Ref<Label>& label : {_territoriesLabel, _continentsLabel, _troopsLabel, _cardsLabel})
        label->SetColor(color);
}
