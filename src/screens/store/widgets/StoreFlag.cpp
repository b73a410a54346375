/*
 * Dresses a flag in the colours and word of its category and sends a light over it at random
 * intervals. Initialize sets the first delay; RunSheen plays one pass and sets the next delay when
 * it is done.
 */
#include "screens/store/widgets/StoreFlag.h"
#include "engine/base/Random.h"
#include "engine/canvas/Label.h"
#include "engine/canvas/Shape.h"
#include "store/catalogue/ZorvStoreItem.h"
#include "ui/elements/TranslationComponent.h"

StoreFlag::CategoryType StoreFlag::NewsOf(const ZorvStoreItem& item)
{
    if (item.Price().HasActiveSale()) return CategoryType::Sale;
    return item.HasSeen() || item.Time().IsComingSoon() ? CategoryType::None : CategoryType::New;
}

void StoreFlag::Initialize(CategoryType category)
{
    Self().SetActive(category != CategoryType::None);
    // The same category again leaves the planned light alone instead of putting it off.
    if (category == _category) return;
    _category = category;
    _next->Kill();
    if (category == CategoryType::None) return;
    // The category's number is the index: New = 2 gives "fresh", "flag-ink" and "store_flag_new".
    // A further category needs an entry in all three lists.
    constexpr std::string_view looks[] = {"", "free", "fresh", "sale"}, inks[] = {"", "flag", "flag-ink", "flag"};
    constexpr std::string_view words[] = {"", "store_flag_free", "store_flag_new", "store_flag_sale"};
    Self().Get<Shape>()->SetStyle(looks[int(category)]);
    Get<Label>("word")->SetStyle(inks[int(category)]);
    Get<TranslationComponent>("word")->SetID(words[int(category)]);
    _next = Delay(*this, Random::Range(2.5f, 4.5f), [this] { RunSheen(); });
}

void StoreFlag::RunSheen()
{
    Graphic& sheen = *Get<Graphic>("sheen");
    Object& place = sheen.Self();
    const float width = Get<Label>("word")->PreferredSize().x;
    const double seconds = Random::Range(1.5f, 2.5f);
    Tween::KillAll(place);
    place.SetLocalScale(glm::vec3(1));
    place.SetLocalPosition({-width, 0, 0});
    sheen.SetAlpha(0);
    // Both halves together last as long as the way across: with seconds = 2 and a word 100 wide,
    // the light grows and brightens for one second, fades for another, and goes from -100 to 200
    // meanwhile.
    Tween::Scale(place, 3.5f, seconds / 2).SetLoops(2, Repeat::BackAndForth);
    Tween::Alpha(sheen, 1, seconds / 2).SetLoops(2, Repeat::BackAndForth);
    Tween::LocalX(place, 2 * width, seconds).OnDone([this] {
        _next = Delay(*this, Random::Range(2.5f, 4.5f), [this] { RunSheen(); });
    });
}
