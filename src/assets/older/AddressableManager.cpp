/*
 * Starts loads for whole catalogue tables and unloads single addresses. Both look the address up
 * in the names that AddressableAssetManager::Initialise reads, so before that call they do
 * nothing.
 */
#include "assets/older/AddressableManager.h"
#include "assets/DieAsset.h"
#include "assets/EmoteAsset.h"
#include "assets/FrameAsset.h"
#include "assets/TroopPieceAsset.h"
#include "data/GameData.h"

namespace {
template <class T, class Table> void LoadAll(const Table& table)
{
    // The empty function is checked before it is called, so the answer is simply dropped.
    for (const auto* row : table) AddressableManager::Load<T>(row->addressable, {});
}
} // namespace

void AddressableManager::Unload(std::string_view address)
{
    if (const auto key = AddressableAssetManager::GetAddressableReference(std::string(address)))
        AddressableAssetManager::Unload(*key);
}

void AddressableManager::LoadDieTest()
{
    LoadAll<DieAsset>(GameData::dice());
}

void AddressableManager::LoadTroopPieceTest()
{
    LoadAll<TroopPieceAsset>(GameData::troopPiece());
}

void AddressableManager::LoadFrameTest()
{
    LoadAll<FrameAsset>(GameData::frame());
}

void AddressableManager::LoadEmoteTest()
{
    LoadAll<EmoteAsset>(GameData::chatEmote());
}
