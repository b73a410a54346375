#pragma once
#include "assets/AssetComponents.h"
#include "assets/ZorvAddressable.h"
#include "engine/InterfaceFixture.h"
#include "engine/drawing/Graphics.h"
#include "engine/sound/SoundMixer.h"
#include <chrono>
#include <functional>
#include <thread>

// The real assets, without a window. Whatever is logged must be expected.
class AssetsFixture : public InterfaceFixture {
protected:
    static void SetUpTestSuite()
    {
        static bool isDone = false;
        if (!std::exchange(isDone, true)) RegisterAssetComponents();
    }
    void SetUp() override
    {
        InterfaceFixture::SetUp();
        Graphics::Init();
        SoundMixer::Init();
    }

    // Lets the background work; the clocks hardly move.
    static void WaitFor(const std::function<bool()>& condition)
    {
        for (int i = 0; i < 60000 && !condition(); ++i) {
            Loop::Step(0.0001);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        ASSERT_TRUE(condition());
    }
};
