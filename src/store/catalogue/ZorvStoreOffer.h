#pragma once
#include "store/catalogue/ZorvStoreItem.h"
#include <glm/glm.hpp>
#include <vector>

// Several things at one price, with words and colours of their own; some are shown on a screen of their own.
class ZorvStoreOffer final : public ZorvStoreItem {
public:
    enum class OfferLayout { Common = 0 };

    OfferLayout Layout() const { return OfferLayout::Common; }
    const std::string& Subtitle() const { return _subtitle; }
    const std::string& PurchaseCopy() const { return _purchaseCopy; } // beside the price
    int Value() const { return _value; }                              // so many times its price; shown above 1
    const std::optional<ZorvStoreMedia>& Background() const { return _background; } // of its card
    const std::string& BanterText() const { return _banterText; }                   // what its presenter says
    bool ShowOfferScreen() const { return _showOfferScreen; }
    const std::string& OfferScreenTitle() const { return _offerScreenTitle; }
    const std::string& OfferScreenSubtitle() const { return _offerScreenSubtitle; } // "<GOLD>A new face,new dice"
    const std::string& OfferScreenDisclaimer() const { return _offerScreenDisclaimer; }
    const std::optional<ZorvStoreMedia>& OfferScreenBackground() const { return _offerScreenBackground; }
    const glm::vec4& Color() const { return _color; } // of its card, as the next ones
    const glm::vec4& BorderColor() const { return _borderColor; }
    const glm::vec4& ShadowColor() const { return _shadowColor; }
    const glm::vec4& BoxColor() const { return _boxColor; }
    const glm::vec4& PurchaseCopyColor() const { return _purchaseCopyColor; }
    const std::vector<ZorvStoreContentItem>& Contents() const { return _contents; }
    bool Contains(const DContent& data) const;
    bool Contains(const ZorvStoreContentItem& content) const;

    using ZorvStoreItem::Initialize;
    void Initialize(const Json& data, StoreCategoryType category) override;
    int GetGemContentAmount() const override; // of the last one with gems

private:
    std::string _subtitle, _purchaseCopy, _banterText;
    int _value = 0;
    std::optional<ZorvStoreMedia> _background, _offerScreenBackground;
    bool _showOfferScreen = false;
    std::string _offerScreenTitle, _offerScreenSubtitle, _offerScreenDisclaimer;
    glm::vec4 _color{0}, _borderColor{0}, _shadowColor{0}, _boxColor{0}, _purchaseCopyColor{0};
    std::vector<ZorvStoreContentItem> _contents;
};
