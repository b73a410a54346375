/*
 * Keeps one fighter's half of the battle display in step with a territory: its owner decides the
 * portrait, colours, rank or flag, and its units feed a ticker. Owner data is looked up through
 * the territory on demand, so SetCountry has to come before ShowPlayer or a non-zero ShowUnits,
 * which use the owner without a check. The troop piece loads asynchronously: LoadTroopPiece keeps
 * the request and its callback, OnTroopPieceLoaded makes the hidden copies, and UnloadTroopPiece
 * drops copies, handle and request together.
 */
#include "screens/game/battle/GameAttackPlayersSideInfo.h"
#include "assets/TroopPieceAsset.h"
#include "assets/ZorvAddressable.h"
#include "core/values/IntUtil.h"
#include "data/DCountry.h"
#include "data/DTroopPiece.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "map/BoardModules.h"
#include "map/GameInput.h"
#include "match/board/Territory.h"
#include "match/players/Player.h"
#include "screens/game/battle/GameAttackPlayersDiceAugment.h"
#include "ui/looks/Avatar.h"
#include "ui/widgets/CountryFlag.h"
#include "ui/widgets/Ticker.h"

void GameAttackPlayersSideInfo::Read(const LayoutNode& settings)
{
    settings.Link("avatar", _avatar);
    settings.Link("units", _unitTicker);
    settings.Link("bonuses", _diceAugmentGroup);
    settings.Link("bonus", _diceAugmentTemplate);
    settings.Link("disc", _circleImage);
    settings.Link("plate", _plate);
    settings.Link("rank", _rankImage);
    settings.Link("flag", _countryFlag);
}

void GameAttackPlayersSideInfo::Init(bool isLeft)
{
    _isLeft = isLeft;
    _avatar->SetFlipped(isLeft);
    _unitTicker->Init(0, 0, -1);
    for (Label* label : _unitTicker->Self().GetBelow<Label>(Inactive::Include)) label->OwnMaterial(); // to outline it
    _diceAugmentTemplate->Self().SetActive(false);
}

Player* GameAttackPlayersSideInfo::Player() const
{
    return _country ? _country->Player() : nullptr;
}

bool GameAttackPlayersSideInfo::IsAttacker() const
{
    const GameInput* input = BoardModules::input.Get();
    return Player() && Player()->isDevice() && input && input->selectionFirst() == _country;
}

void GameAttackPlayersSideInfo::ShowUnits(int units)
{
    // The exchange stores the new count and returns the old one, so the flag is true only for a
    // rise: 3 to 5 gives true, 5 to 4 or 5 to 5 gives false.
    _unitTicker->SetText(IntUtil::ToString(units), units > std::exchange(_lastUnits, units));
    if (units) _unitTicker->SetFontOutline(0.5f, Player()->PlayerColor().FontOutline());
}

void GameAttackPlayersSideInfo::ShowPlayer()
{
    const ::Player& player = *Player();
    _avatar->Initialize(AvatarData(player));
    const glm::vec4 color = player.PlayerColor().UI();
    _circleImage->SetColor(color);
    _plate->SetColor(color);
    _rankImage->Self().Parent()->SetActive(player.isAi());
    if (player.isAi()) {
        _rankImage->SetSprite(player.spriteRank());
        // An AI player shows a rank in place of a flag, so the flag of an earlier human on this
        // side is cleared.
        _countryFlag->Initialize(nullptr);
    } else {
        _countryFlag->Initialize(DCountry::GetCountry(player.country));
        _countryFlag->SetBorderColor(player.PlayerColor().FontOutline());
    }
}

GameAttackPlayersDiceAugment& GameAttackPlayersSideInfo::AddDiceAugment()
{
    Object& row = _diceAugmentTemplate->Self().Clone(&_diceAugmentGroup->Self());
    return *_diceAugments.emplace_back(row.Get<GameAttackPlayersDiceAugment>());
}

void GameAttackPlayersSideInfo::LoadTroopPiece(const DTroopPiece* troopPiece, std::function<void()> onComplete)
{
    if (troopPiece == _troopPiece && troopPiece) {
        // A repeated request during loading just replaces the callback; the earlier one is dropped
        // without being called.
        if (_isLoadingTroopPiece) {
            _onTroopPieceLoaded = std::move(onComplete);
            return;
        }
        // Pieces already loaded are hidden again, so the caller starts from the same state as
        // after a fresh load.
        for (const Ref<TroopPieceAsset>& piece : _troopPieceAssets) piece->SetVisible(false);
        return onComplete();
    }
    UnloadTroopPiece();
    // A null piece only unloads, and onComplete isn't called for it.
    if (!troopPiece) return;
    _troopPiece = troopPiece;
    _onTroopPieceLoaded = std::move(onComplete);
    _isLoadingTroopPiece = true;
    _troopPieceHandle = ZorvAddressable::Load(*troopPiece);
    _troopPieceHandle.AddLoadListener([this](TroopPieceAsset* loaded) { OnTroopPieceLoaded(loaded); });
}

void GameAttackPlayersSideInfo::OnTroopPieceLoaded(TroopPieceAsset* loaded)
{
    _isLoadingTroopPiece = false;
    for (int i = 0; loaded && i < pieceCount; ++i) {
        TroopPieceAsset& piece = *loaded->Self().Clone(nullptr).Get<TroopPieceAsset>();
        // The copies take their data from the member, so _troopPiece has to be set before loading
        // begins.
        piece.SetData(_troopPiece);
        piece.SetLightFromEye(0.45f); // as bright as where it was chosen
        piece.SetVisible(false);
        _troopPieceAssets.emplace_back(piece);
    }
    // The callback leaves the member before it runs, so it can start another load without its new
    // callback being wiped afterwards.
    if (auto tell = std::exchange(_onTroopPieceLoaded, nullptr)) tell();
}

void GameAttackPlayersSideInfo::UnloadTroopPiece()
{
    // The copies go before the handle to the asset they were cloned from is released. Clearing
    // _troopPiece then makes a later request for the same piece load it afresh.
    for (const Ref<TroopPieceAsset>& piece : _troopPieceAssets)
        if (piece) piece->Self().Destroy();
    _troopPieceAssets.clear();
    _troopPieceHandle.Release();
    _troopPiece = nullptr;
    _isLoadingTroopPiece = false;
}
