/*
 * Keeps a list of drawing functions, one for each path, and plays them together from 0 to 1.
 * ShowCount and ShowBar add to it through Grow, and Step starts the tween once the panel's
 * position lies within the height of the viewport.
 */
#include "screens/profile/ProfilePanel.h"
#include "engine/base/Culture.h"
#include "engine/canvas/Label.h"
#include "ui/elements/PartFinder.h"
#include "ui/screens/UIManager.h"
#include <algorithm>
#include <cmath>

float ProfilePanel::BarShare(float share)
{
    constexpr float nothing = 0.025f, least = 0.15f;
    // NaN needs its own test: it fails the comparison and would pass through std::max. A share of
    // 0.02 gives 0, 0.03 gives 0.15, and 0.5 stays.
    if (std::isnan(share) || share < nothing) return 0;
    return std::max(share, least);
}

void ProfilePanel::ShowText(std::string_view path, std::string_view text) const
{
    PartFinder::Get<Label>(Self(), path)->SetText(text);
}

void ProfilePanel::ShowCount(std::string_view path, int count)
{
    Label* label = PartFinder::Get<Label>(Self(), path);
    Grow(path, [label, count](float grown) { label->SetText(Culture::Number(std::round(double(count) * grown))); });
}

void ProfilePanel::ShowBar(std::string_view path, float share)
{
    Object* bar = PartFinder::Get(Self(), path);
    const float end = BarShare(share);
    bar->SetActive(end > 0);
    Grow(path, [bar, end](float grown) { bar->OwnRectangle()->SetAnchors({0, 0}, {end * grown, 1}); });
}

void ProfilePanel::Grow(std::string_view path, std::function<void(float grown)> show)
{
    // A refill stops the running tween and sets all parts back to 0, so that they start together
    // again.
    _growth.Kill();
    _isGrown = false;
    auto part = std::ranges::find(_parts, path, &Part::path);
    // A known path keeps its entry and only gets a new function, so refilling doesn't lengthen the
    // list.
    if (part == _parts.end()) part = _parts.insert(part, {std::string(path), nullptr});
    part->show = std::move(show);
    for (const Part& one : _parts) one.show(0);
}

void ProfilePanel::Step()
{
    if (_isGrown) return;
    const float height = UIManager::WorldToViewportPosition(Self().Position()).y;
    if (height < 0 || height > 1) return;
    _isGrown = true;
    _growth = Tween::Value(0, 1, 0.7, [this](float grown) {
        for (const Part& part : _parts) part.show(grown);
    });
    _growth.SetOwner(*this);
}
