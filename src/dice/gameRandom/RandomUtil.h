/*
 * Puts one generator behind one mutex for the whole program. The drawing calls wrap their
 * arguments in a lambda for Draw, which takes the lock, runs the lambda on Instance() and returns
 * the result by value. SetInstance replaces the generator under the same lock, so a call through
 * Draw never meets a half-assigned one.
 */
#pragma once
#include "dice/gameRandom/RNG.h"
#include <mutex>

namespace Rizezed::Random {

// Every drawing operation on one shared instance, from any thread.
class RandomUtil {
public:
    // Takes no lock itself: Draw and SetInstance already hold it when they call this, and a thread
    // can't lock a std::mutex twice.
    static RNG& Instance()
    {
        static RNG instance;
        return instance;
    }
    static void SetInstance(RNG rng)
    {
        std::lock_guard guard(lock);
        // Assigns into the same object, so references from Instance() stay valid and draw from the
        // new generator.
        Instance() = std::move(rng);
    }

    static int Int(auto... bounds)
    {
        return Draw([&](RNG& rng) { return rng.Int(bounds...); });
    }
    static double Double(auto... bounds)
    {
        return Draw([&](RNG& rng) { return rng.Double(bounds...); });
    }
    static float Float(auto... bounds)
    {
        return Draw([&](RNG& rng) { return rng.Float(bounds...); });
    }
    static uint8_t Byte()
    {
        return Draw([](RNG& rng) { return rng.Byte(); });
    }
    static std::vector<uint8_t> Bytes(int length = 1)
    {
        return Draw([&](RNG& rng) { return rng.Bytes(length); });
    }
    static void Bytes(std::span<uint8_t> data)
    {
        Draw([&](RNG& rng) { rng.Bytes(data); });
    }
    static bool Bool(double chance = 0.5)
    {
        return Draw([&](RNG& rng) { return rng.Bool(chance); });
    }
    static int Sign()
    {
        return Draw([](RNG& rng) { return rng.Sign(); });
    }
    static glm::vec2 Vector2(auto... lengths)
    {
        return Draw([&](RNG& rng) { return rng.Vector2(lengths...); });
    }
    static glm::vec3 Vector3(auto... lengths)
    {
        return Draw([&](RNG& rng) { return rng.Vector3(lengths...); });
    }
    static glm::vec4 Vector4(auto... lengths)
    {
        return Draw([&](RNG& rng) { return rng.Vector4(lengths...); });
    }
    static glm::vec4 Color(auto... alpha)
    {
        return Draw([&](RNG& rng) { return rng.Color(alpha...); });
    }
    static auto Element(const auto& list)
    {
        return Draw([&](RNG& rng) { return rng.Element(list); });
    }
    static auto WeightedElement(const auto& list, const auto& weights)
    {
        return Draw([&](RNG& rng) { return rng.WeightedElement(list, weights); });
    }
    static void Shuffle(auto& list)
    {
        Draw([&](RNG& rng) { rng.Shuffle(list); });
    }

private:
    // Named, for the functions above need its type before its body.
    template <class Operation> static std::invoke_result_t<Operation, RNG&> Draw(Operation operation)
    {
        // For the same reason an operation must not call back into RandomUtil's drawing methods.
        std::lock_guard guard(lock);
        return operation(Instance());
    }

    static inline std::mutex lock;
};

} // namespace Rizezed::Random
