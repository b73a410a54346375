/*
 * Converts, blends and adjusts colours, each method returning a new one. The two readability
 * methods turn the channels into linear light, weigh them into one brightness, correct the light
 * and convert back, keeping alpha. The channel setters find a value with the matching getter and
 * let one helper replace it.
 */
#include "core/values/ColorUtil.h"
#include "engine/base/Color.h"
#include "engine/base/Maths.h"
#include <algorithm>

namespace {
// The getters return a channel unaltered, so the exact comparison finds it again.
glm::vec4 Replace(glm::vec4 color, float channel, float value)
{
    for (int i = 0; i < 3; ++i)
        if (color[i] == channel) {
            color[i] = value;
            break;
        }
    return color;
}
} // namespace

glm::vec4 ColorUtil::FromHexString(std::string_view text)
{
    return Color::Read(text).value_or(glm::vec4(0));
}

glm::vec4 ColorUtil::FromHexString(std::string_view text, float alpha)
{
    return SetAlpha(FromHexString(text), alpha);
}

std::string ColorUtil::GetHexString(const glm::vec4& color)
{
    return Color::Write(color);
}

glm::vec4 ColorUtil::SetAlpha(const glm::vec4& color, float alpha)
{
    return {glm::vec3(color), alpha};
}

glm::vec4 ColorUtil::Lighten(const glm::vec4& color, float amount)
{
    return Maths::Blend(color, glm::vec4(1), amount);
}

glm::vec4 ColorUtil::Darken(const glm::vec4& color, float amount)
{
    return Maths::Blend(color, glm::vec4(0, 0, 0, 1), amount);
}

// How much light the channels give.
static constexpr float displayGamma = 2.2f;
// They add up to 1, so white counts as 1 and both limits are shares of its light.
static constexpr glm::vec3 shares(0.2126f, 0.7152f, 0.0722f);

glm::vec4 ColorUtil::Readable(const glm::vec4& color)
{
    constexpr float least = 0.24f; // of the light that comes from white
    glm::vec3 light = glm::pow(glm::vec3(color), glm::vec3(displayGamma));
    const float before = glm::dot(light, shares);
    if (before >= least) return color;
    // Scales up until the light suffices or the strongest channel reaches 1, whichever comes
    // first; the 0.001 keeps black from dividing by zero.
    light *= std::min(least / std::max(before, 0.001f), 1 / std::max({light.r, light.g, light.b, 0.001f}));
    const float full = glm::dot(light, shares); // in its own tone; the rest comes from white
    // Pure blue gives 0.0722 and can't be scaled up, so 0.168 / 0.928 = 0.18 of white is mixed in,
    // which makes 0.24.
    light = glm::mix(light, glm::vec3(1), std::max((least - full) / (1 - full), 0.0f));
    return {glm::pow(light, glm::vec3(1 / displayGamma)), color.a};
}

glm::vec4 ColorUtil::ReadableOnPaper(const glm::vec4& color)
{
    constexpr float most = 0.19f; // of the light that comes from white
    const glm::vec3 light = glm::pow(glm::vec3(color), glm::vec3(displayGamma));
    const float before = glm::dot(light, shares);
    // One factor for all three channels keeps their proportions; white becomes a grey of about
    // 0.47.
    return before > most ? glm::vec4(glm::pow(light * (most / before), glm::vec3(1 / displayGamma)), color.a) : color;
}

float ColorUtil::GetMinComponent(const glm::vec4& color)
{
    return std::min({color.r, color.g, color.b});
}

float ColorUtil::GetMiddleComponent(const glm::vec4& color)
{
    // For 0.2, 0.8 and 0.5 this is max(0.2, min(0.8, 0.5)) = 0.5.
    return std::max(std::min(color.r, color.g), std::min(std::max(color.r, color.g), color.b));
}

float ColorUtil::GetMaxComponent(const glm::vec4& color)
{
    return std::max({color.r, color.g, color.b});
}

glm::vec4 ColorUtil::SetMinComponent(const glm::vec4& color, float value)
{
    return Replace(color, GetMinComponent(color), value);
}

glm::vec4 ColorUtil::SetMiddleComponent(const glm::vec4& color, float value)
{
    return Replace(color, GetMiddleComponent(color), value);
}

glm::vec4 ColorUtil::SetMaxComponent(const glm::vec4& color, float value)
{
    return Replace(color, GetMaxComponent(color), value);
}
