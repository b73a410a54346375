/*
 * Makes the component types of the lab known to Layout by name, then builds the scene asked for.
 * Registering comes first, so that the names are known when the layout is read.
 */
#include "app/devtools/lab/LabScenes.h"
#include "app/devtools/lab/AssetPreviewer.h"
#include "app/devtools/lab/BenchmarkManager.h"
#include "app/devtools/lab/DiceLab.h"
#include "app/devtools/lab/DiceSimulator.h"
#include "app/devtools/lab/InActivityChecker.h"
#include "app/devtools/lab/InteractableUI.h"
#include "app/devtools/lab/LabSwitch.h"
#include "app/scenes/BoardScene.h"
#include "assets/older/OldImage3D.h"
#include "engine/canvas/Layout.h"

void LabScenes::Open(std::string_view name)
{
    using namespace Lab;
    // The strings are names of their own and needn't match the class: Pages goes by LabPages.
    // Renaming one means changing the layouts that use it.
    Layout::Register<LabPanel>("LabPanel");
    Layout::Register<Pages>("LabPages");
    Layout::Register<AssetPreviewer>("AssetPreviewer");
    Layout::Register<DiceLab>("DiceLab");
    Layout::Register<TroopPieceLab>("TroopPieceLab");
    Layout::Register<InteractableUI>("InteractableUI");
    Layout::Register<OldImage3D>("OldImage3D");
    Layout::Register<PreviewSceneManager>("PreviewSceneManager");
    Layout::Register<BGPreviewer>("BGPreviewer");
    Layout::Register<InGamePreviewer>("InGamePreviewer");
    Layout::Register<BenchmarkManager>("BenchmarkManager");
    Layout::Register<InActivityChecker>("InActivityChecker");
    Layout::Register<DiceSimulator>("DiceSimulator");
    // The benchmark alone gets its camera here, before its layout is built.
    if (name == "benchmark") Object::New("camera").Add<GameCamera>().Init();
    // The name isn't compared with Names() here; "lab" leads to "development/lab".
    Layout::Build("development/" + std::string(name));
}
