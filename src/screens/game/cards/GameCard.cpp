/*
 * Fills a card with the shape, name and figure of its territory, or with three figures for a wild
 * one. Init has to come first, as it finds the parts by name, and it also resets the card's place,
 * size and glow. SetCard then switches the parts on or off and hands the land to ShowTerritory,
 * which picks the colours and decides through ShowBonus whether the medal appears.
 */
#include "screens/game/cards/GameCard.h"
#include "core/settings/Config.h"
#include "core/settings/CurrentLanguage.h"
#include "data/DColorPreset.h"
#include "data/GameData.h"
#include "engine/base/Log.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/controls/Button.h"
#include "engine/scene/Tween.h"
#include "map/MapDisplay.h"
#include "map/MapThemeInfo.h"
#include "match/GameManager.h"
#include "match/modes/ZombieGameControl.h"
#include "screens/game/GameScreen.h"
#include <fmt/format.h>

void GameCard::Init(GameScreen& screen, int index, std::function<void(int)> onClick)
{
    Init(screen, index, true);
    // Reads _index at the click instead of capturing the argument, so the card reports its new
    // place if the other Init gives it one.
    _clicked = Self().Get<Button>()->Clicked.Add([this, onClick = std::move(onClick)] { onClick(_index); });
}

void GameCard::Init(GameScreen& screen, int index, bool active)
{
    _screen = &screen;
    _index = index;
    _glow = Get("glow");
    _backgroundImage = Get<Image>("background");
    _territoryImage = Get<Image>("territory");
    _unitImage = Get<Image>("figure");
    _territoryText = Get<Label>("name");
    _jokerGroup = Get("joker");
    _circle = Get<Graphic>("medal");
    _circleColor = Get<Graphic>("medal/color");
    _bonusText = Get<Label>("medal/bonus");
    Self().SetName("card" + std::to_string(index));
    Self().SetActive(active);
    Self().SetLocalScale(glm::vec3(1));
    // The quaternion starts with w, so this means no rotation.
    Self().SetLocalRotation({1, 0, 0, 0});
    Place().SetAnchoredPosition({0, 0});
    SetChosen(false);
}

void GameCard::Destroyed()
{
    // A tween still running on the card would otherwise go on working on an object that is being
    // destroyed.
    Tween::KillAll(Self());
}

void GameCard::SetBackground(std::string_view sprite)
{
    _backgroundImage->SetSprite(sprite);
}

void GameCard::SetMarked(const glm::vec4& color)
{
    _circleColor->SetColor(color);
}

void GameCard::SetChosen(bool isChosen)
{
    _glow->SetActive(isChosen);
}

std::string_view GameCard::GetCardSprite(Card::CardType type)
{
    const MapThemeInfo* theme = MapDisplay::MapTheme();
    if (!theme || type < Card::A || type > Card::C) return {};
    const std::vector<CardFigureAsset> figures = theme->CardFigureAssets();
    // Takes the first type, A, as 1 and so as the first figure in the theme's list. A theme with
    // fewer figures gives an empty name.
    const std::size_t place = std::size_t(type) - 1;
    return place < figures.size() ? figures[place].sprite : std::string_view();
}

void GameCard::SetCard(const Card& card, const Player* player)
{
    const bool isWild = card.type == Card::Wild;
    // Off for every card at first, so that a card used again doesn't keep an old medal. Only
    // ShowBonus turns it on.
    _circle->Self().SetActive(false);
    _jokerGroup->SetActive(isWild);
    _unitImage->Self().SetActive(!isWild);
    _territoryImage->Self().SetActive(!isWild);
    _territoryText->Self().SetActive(!isWild);
    if (isWild) {
        const Card::CardType types[] = {Card::A, Card::B, Card::C};
        for (int i = 0; i < 3; ++i) _jokerGroup->Child(i).Get<Image>()->SetSprite(GetCardSprite(types[i]));
        return;
    }
    _unitImage->SetSprite(GetCardSprite(card.type));
    if (card.territory) ShowTerritory(*card.territory, player);
}

void GameCard::ShowTerritory(const Territory& territory, const Player* player)
{
    _territoryText->SetText(territory.GetName(currentLanguage));
    Sprite* shape = _screen->GetTerritorySprite(*territory.TerritoryInfo());
    _territoryImage->SetSprite(shape);
    // A missing shape is only logged; name, colours and medal are still set.
    if (!shape)
        Log::Error(fmt::format("Unable to find card territory sprite | Territory: {} | Player: {}",
                               territory.TerritoryInfo()->name, player ? player->ColoredDisplayName() : ""));

    constexpr float outline = 2;
    constexpr glm::vec4 grey(0.4f, 0.4f, 0.4f, 1);
    const Player* owner = territory.Player();
    // Land in the fog must not give its owner away, so it gets the fog's colour and a grey
    // outline. Land without an owner gets the blocked colour and the same outline.
    if (owner && territory.IsVisible()) {
        _territoryImage->SetColor({glm::vec3(owner->Color()), 1});
        _territoryImage->SetOutline(outline, owner->PlayerColor().FontOutline());
    } else {
        const auto& colors = GameData::colorPreset();
        _territoryImage->SetColor((owner ? colors.territory_fogOfWar() : colors.territory_blocked())->GetColor());
        _territoryImage->SetOutline(outline, grey);
    }

    const auto* zombies = GameManager::GetGame<ZombieGameControl>();
    // The test for an owner matters: without it, land that nobody owns would match a null player,
    // and ShowBonus would be given nobody. The player's own bonus goes through Fitting first,
    // while the one for the zombies is shown in full.
    if (owner && owner == player)
        ShowBonus(*owner, territory.Fitting(Config::cardTerritoryBonus));
    else if (owner && zombies && owner == zombies->zombiePlayer())
        ShowBonus(*owner, Config::cardTerritoryBonus);
}

void GameCard::ShowBonus(const Player& receiver, int units)
{
    _circle->Self().SetActive(true);
    SetMarked(receiver.PlayerColor().UI());
    _bonusText->SetText(fmt::format("+{}", units));
}
