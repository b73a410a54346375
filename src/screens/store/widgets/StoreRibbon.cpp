/*
 * Fills a ribbon with a number and a word, either a percentage off or a multiple of the value, and
 * repeats its animation after random waits. ShowSale derives the percentage from the running sale,
 * and hides the ribbon when there is none.
 */
#include "screens/store/widgets/StoreRibbon.h"
#include "engine/base/Color.h"
#include "engine/base/Random.h"
#include "engine/canvas/Animator.h"
#include "engine/canvas/Image.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/LayoutNode.h"
#include "store/catalogue/ZorvStorePrice.h"
#include "ui/elements/TranslationComponent.h"
#include <fmt/format.h>

void StoreRibbon::Read(const LayoutNode& settings)
{
    settings.Read("min-delay", _minDelay);
    settings.Read("max-delay", _maxDelay);
}

void StoreRibbon::Created()
{
    // The animator is optional; without one the ribbon simply stays still.
    if (auto* animator = Self().Get<Animator>())
        animator->Marked.Add(*this, [this](const std::string&) { AnimationEnded(); });
}

void StoreRibbon::Initialize(CategoryType category, int value)
{
    Self().SetActive(category != CategoryType::None);
    // Hidden, the ribbon keeps its old colour and text; the next visible category sets them all.
    if (category == CategoryType::None) return;
    const bool isValue = category == CategoryType::Value;
    if (auto* pennant = Self().Get<Image>())
        pennant->SetColor(isValue ? Color::FromRgb(0xE0A22E) : Color::FromRgb(0xE2503C));
    // A value of 5 reads "5x", a percentage of 30 reads "30%".
    Get<Label>("value")->SetText(fmt::format("{}{}", value, isValue ? "x" : "%"));
    Get<TranslationComponent>("word")->SetID(isValue ? "store_ribbon_value" : "store_ribbon_off");
}

void StoreRibbon::ShowSale(const ZorvStorePrice& price)
{
    // The percentage is reckoned from the base cost, not from the cost already reduced.
    if (const ZorvStoreSale* sale = price.GetActiveSale())
        Initialize(CategoryType::Percent, sale->GetPercentOff(price.GetBaseCost()));
    else
        Initialize(CategoryType::None, 0);
}

void StoreRibbon::AnimationEnded()
{
    // A mark that comes during a wait starts the wait over, so restarts don't pile up.
    _loopTween->Kill();
    _loopTween =
        Delay(*this, Random::Range(_minDelay, _maxDelay), [this] { Self().Get<Animator>()->SetTrigger("restart"); });
}
