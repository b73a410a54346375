/*
 * Shows the briefing of the chosen scenario and starts the match from it. Enter fetches the
 * scenario from GameManager into _data, fills in texts and pictures and asks for a localScenario
 * match; OnNextButtonPressed then starts it. Without a scenario the screen still opens, but texts,
 * pictures and start are skipped. Load puts each texture behind a handle that Exit releases.
 */
#include "screens/setup/ScenarioScreen.h"
#include "assets/ZorvAddressable.h"
#include "data/DCustom.h"
#include "data/DMap.h"
#include "data/DScenario.h"
#include "data/DTranslation.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/drawing/Material.h"
#include "match/GameManager.h"
#include "match/state/GameState.h"
#include "screens/friends/OverlayFriendsButton.h"
#include "screens/setup/SetupScreens.h"
#include "ui/elements/UICopy.h"
#include "ui/screens/OverlayScreen.h"
#include "ui/screens/UIManager.h"

void ScenarioScreen::Init()
{
    BaseScreen::Init();
    _titleLabel = Get<Label>("all/briefing/title");
    _descriptionLabel = Get<Label>("all/briefing/text");
    _map = Get<Image>("all/board/map");
    _mapOverlay = Get<Image>("all/board/mapOverlay");
    // Made once and never deleted, so the pointer handed to the image stays valid for the rest of
    // the run.
    static const Material& soft = *new Material("soft");
    (_backdrop = Get<Image>("behind"))->SetMaterial(&soft);
}

void ScenarioScreen::Enter()
{
    _data = GameManager::GetGameData<DScenario>();
    if (_data) GameState::SetSetup(_data->setupGameState);
    BaseScreen::Enter();
    // SetInfo and LoadMap dereference _data without a check of their own.
    if (_data) {
        SetInfo();
        LoadMap();
    }
    SetBackButtonVisibility(true);
    SetNextButtonVisibility(true, true);
    SetupScreens::FocusNext();
    UIManager::overlay()->Title()->Open(UICopy::Row("ui_scenario_title"));
    UIManager::overlay()->Module<OverlayFriendsButton>()->Show();
    GameManager::Create(eGameSetupType::localScenario, nullptr, SetupScreens::OnErrorCreateServerSession);
}

void ScenarioScreen::Exit(eState stateNext, bool isCloseTray)
{
    BaseScreen::Exit(stateNext, isCloseTray);
    _mapThumbnailHandle.Release();
    _mapOverlayHandle.Release();
}

void ScenarioScreen::UpdateRichPresence()
{
    ShowRichPresence("status_lobbyGame_scenario", "state_gameLobby_scenario", _data ? _data->name->copy() : "");
}

void ScenarioScreen::SetInfo()
{
    _titleLabel->SetText(_data->name->copy());
    _descriptionLabel->SetText(UICopy::Row(_data->info)->copy());
}

void ScenarioScreen::LoadMap()
{
    const DCustom* game = _data->map->Custom();
    // A map without custom data gives an empty address, which leaves both images hidden.
    Load(_mapThumbnailHandle, game ? game->thumbnail : std::string_view(), {_map, _backdrop});
    Load(_mapOverlayHandle, _data->thumbnailOverlay, {_mapOverlay});
}

void ScenarioScreen::Load(ZorvAddressableHandle<Texture>& handle, std::string_view address,
                          const std::vector<Ref<Image>>& images)
{
    for (const auto& image : images) image->Self().SetActive(false);
    handle.Release();
    if (address.empty()) return;
    handle = ZorvAddressable::Load<Texture>(std::string(address));
    // The images are captured by value because LoadMap passes a temporary list, which is gone if
    // the texture arrives later. A null texture keeps them hidden.
    handle.AddLoadListener([images](Texture* texture) {
        for (const auto& image : images) {
            image->SetTexture(texture);
            image->Self().SetActive(texture);
        }
    });
}

void ScenarioScreen::OnNextButtonPressed()
{
    if (_data) GameManager::StartScenario(_data);
}
