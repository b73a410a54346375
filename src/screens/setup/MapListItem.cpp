/*
 * Shows one game as a row that is reused: SetData binds it to a game and resets it, Select and
 * Unselect fade between its two looks, and Step follows its place in the window to set size,
 * opacity and the moment its picture loads. Click and hover handlers are attached once in Created
 * and look up callback and index when they fire, so SetData can change both without subscribing
 * again. SetData has to come before the status and selection calls, which read the game.
 */
#include "screens/setup/MapListItem.h"
#include "assets/ZorvAddressable.h"
#include "core/device/Platform.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DMapPack.h"
#include "data/DataHost.h"
#include "data/GameData.h"
#include "data/TweenerExtentions.h"
#include "engine/base/Maths.h"
#include "engine/canvas/Group.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "ui/elements/PartFinder.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/UIManager.h"
#include "ui/widgets/DepressButtonScale.h"

static const glm::vec4 ink(0.23f, 0.13f, 0.016f, 1); // on the chosen row's paper

void MapListItem::Created()
{
    const std::string back = "Container/Background";
    auto part = [this]<class T>(Ref<T>& into, const std::string& path) { into = PartFinder::Get<T>(Self(), path); };
    _canvasGroup = Self().Get<Group>();
    _container = PartFinder::Get(Self(), "Container");
    part(_selectionImage, "Container/SelectionPanel");
    part(_backgroundImage, back);
    part(_picture, back + "/Picture");
    part(_nameLabel, back + "/Labels/NameText");
    part(_iapLabel, back + "/Labels/IapText");
    part(_tickIconImage, back + "/TickIcon");
    _lockIconImage = PartFinder::Get(Self(), back + "/LockIcon");
    _freeIconImage = PartFinder::Get(Self(), back + "/FreeIcon");
    _saleIconImage = PartFinder::Get(Self(), back + "/SaleIcon");
    _newBanner = PartFinder::Get(Self(), back + "/NewBanner");
    part(_button, back);
    _button->Clicked.Add(*this, [this] {
        if (*_onItemClicked) (*_onItemClicked)(*this);
    });
    _button->onHovered.Add(*this, [this](bool isHovered) { onItemHovered.Raise(*_index, isHovered); });
}

void MapListItem::SetData(int index, Clicked onItemClicked, const DGame* data)
{
    Self().SetActive(true);
    _index = index;
    _onItemClicked = std::move(onItemClicked);
    // The same game keeps its loaded picture; for another, the released handle makes Step load
    // anew.
    if (*_data != data) _thumbnailHandle.Release();
    _data = data;
    // Far from any real height, so the next Step works out size and opacity even if the row hasn't
    // moved.
    _shownAt = -1e9f;
    const DTranslation* name = data->shortName && !data->shortName->copy().empty() ? data->shortName : data->name;
    _nameLabel->SetText(name && !name->copy().empty() ? name->copy() : data->id);
    Self().SetName(std::string(data->name ? data->name->en : data->id));
    // Without animation it takes effect even on a row already unselected, which clears the look
    // left by the former game.
    Unselect(false);
    UpdateStatus();
}

void MapListItem::UpdateStatus()
{
    const DGame& game = **_data;
    const bool isLocked = game.IsLocked(), isFree = game.IsFree();
    // Being active isn't enough to be seen: Show gives the tick its alpha on the chosen row only.
    _tickIconImage->Self().SetActive(!isLocked && !isFree);
    _freeIconImage->SetActive(isFree && !isLocked);
    _lockIconImage->SetActive(isLocked);
    _saleIconImage->SetActive(false);
    _newBanner->SetActive(!game.HasSeen());
    ShowSecondLine({});
    if (game.IsScenario()) return ShowSecondLine(UICopy::Row("scenario_label_scenario")->copy());
    if (isFree)
        ShowSecondLine(UICopy::Row("ui_mapSelect_freeMapOfTheWeek")->copy());
    else if (!game.map->MapPacks().empty())
        ShowSecondLine(game.map->MapPacks().front()->name->copy());
    if (isFree) return;
    // An unlocked game gets no item, so its sale mark stays off.
    const auto item = isLocked ? game.map->GetStoreItem() : nullptr;
    _saleIconImage->SetActive(item && DataHost::Get().HasActiveSale(*item));
}

void MapListItem::ShowSecondLine(std::string_view text)
{
    _iapLabel->SetText(text);
    _iapLabel->Self().SetActive(!text.empty());
}

void MapListItem::Select(bool animate)
{
    // ValidateSelection calls this again for a row already chosen; the guard keeps its fades from
    // starting over.
    if (animate && *isSelected) return;
    isSelected = true;
    _nameLabel->SetMaterial(FontMaterial::Plain());
    _nameLabel->SetColor(ink);
    _iapLabel->SetColor(ink);
    (*_data)->SetHasSeen(true);
    Show({1, 0, 1}, animate);
}

void MapListItem::Unselect(bool animate)
{
    if (animate && !*isSelected) return;
    isSelected = false;
    _nameLabel->SetStyle("heading");
    _nameLabel->SetFontSize(34);
    if (Platform::isDevelopment() && (*_data)->debugOnly) // other players don't see it
        _nameLabel->SetColor(GameData::colorPreset().ui_red()->GetColor());
    _iapLabel->SetColor(GameData::colorPreset().font_lightBlue()->GetColor());
    // Select marks the game as seen but leaves the banner up, so it goes when the choice moves on.
    _newBanner->SetActive(!(*_data)->HasSeen());
    Show({0, 1, 0}, animate);
}

void MapListItem::PointAtMap(bool isBesideIt)
{
    PartFinder::Get(_selectionImage->Self(), "notch")->SetActive(isBesideIt);
}

void MapListItem::Show(const Look& look, bool animate)
{
    constexpr double seconds = 0.3;
    // An older fade would go on changing the same alpha.
    TweenerExtentions::KillAll(*_fades);
    const auto fade = [&](auto& part, float alpha) {
        animate ? _fades->push_back(Tween::Alpha(part, alpha, seconds)) : part.SetAlpha(alpha);
    };
    fade(*_selectionImage, look.selection);
    fade(*_backgroundImage, look.background);
    fade(*_tickIconImage, look.tick);
}

void MapListItem::Step()
{
    const float y = UIManager::WorldToViewportPosition(Self().Position()).y, toEdge = std::min(y, 1 - y);
    if (y == *_shownAt) return;
    _shownAt = y;
    // At y = 0.9 toEdge is 0.1: the scale is 0.92 + 0.08 / 3 = 0.947, and the first factor of the
    // opacity below is 0.05 / 0.15 = 0.33.
    const float scale = 0.92f + 0.08f * Maths::Clamp(toEdge / 0.3f, 0, 1);
    _container->SetLocalScale({scale, scale, 1});
    const Rect list = Place().Above()->Above()->Pixels(), row = Place().Pixels();
    // The share of the row beyond the list's end, negative while it is inside. A quarter cut off
    // halves the opacity, and at half the row is gone.
    const float cut = std::max(list.low.y - row.low.y, row.high.y - list.high.y) / row.Height();
    _canvasGroup->SetAlpha(Maths::Clamp((toEdge - 0.05f) / 0.15f, 0, 1) * Maths::Clamp(1 - 2 * cut, 0, 1));
    // Starts while the row is still up to a fifth of the window outside; a valid handle keeps
    // later steps from loading again.
    if (toEdge > -0.2f && !_thumbnailHandle.IsValid() && *_data) LoadPicture();
}

// Only of rows that are about to be seen.
void MapListItem::LoadPicture()
{
    // Hides what the picture held before; if no texture arrives, it stays hidden.
    _picture->SetAlpha(0);
    const DCustom* game = (*_data)->map->Custom();
    _thumbnailHandle = ZorvAddressable::Load<Texture>(game ? std::string(game->storeThumbnail) : std::string());
    _thumbnailHandle.AddLoadListener([this](Texture* texture) {
        _picture->SetTexture(texture);
        if (texture) Tween::Alpha(*_picture, 1, 0.2);
    });
}

void MapListItem::Disabled()
{
    _thumbnailHandle.Release();
    if (_picture) _picture->SetTexture(nullptr);
}
