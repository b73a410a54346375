#pragma once
#include "server/Catalogue.h"
#include "server/Request.h"
#include <map>
#include <optional>
#include <string>
#include <vector>

struct Services;

// What can be had for gems, or for nothing: offers, daily deals, things to wear, map packs, and the gems that matches
// earn. Days and weeks begin at midnight UTC; what they bring is drawn from their date, so it is the same after a
// restart.
class Shop {
public:
    explicit Shop(Services& services);
    void AddTo(Json& userData, int64_t account);

private:
    struct Time {
        int64_t start, end;
    };
    struct Price {
        int64_t cost = 0;
        std::optional<int64_t> sale; // instead, this week
    };
    struct Deal {
        int slot;
        Json item;
        int64_t cost; // 0 is free
        bool isClaimed;
    };
    static Time DayAt(int64_t now);
    static Time WeekAt(int64_t now);
    // So many of them, in an order that the seed gives.
    static std::vector<const Catalogue::Thing*> Draw(std::vector<const Catalogue::Thing*> things, std::size_t count,
                                                     const std::string& seed);
    const std::vector<const Catalogue::Thing*>& ThingsForSale(); // without map packs
    const std::vector<const Catalogue::Thing*>& ThingsOfTheWeek(int64_t now);
    Price PriceOf(const Catalogue::Thing& thing, int64_t now); // cost 0: not for sale
    std::vector<Deal> Deals(int64_t account, int64_t now);

    // Free offers and gems are there until they are taken; the answer to just that shows them once more.
    Json Sections(int64_t account, int64_t now, const Json& taken = {});
    Json Offers(int64_t account, const Json& taken = {});
    Json GemsFor(int64_t account, const Json& taken = {});
    Json MapPacks(int64_t account, int64_t now);
    Json Purchasable(int64_t account, int64_t now);
    Json Entry(const Catalogue::Thing& thing, int64_t account, int64_t now);
    static Json Written(const Price& price, int64_t now);

    Json Trade(Request& request);
    Json Claim(Request& request);
    Json Redeem(Request& request);
    Json Bought(int64_t account, Json taken = {});
    bool HasBought(int64_t account, const std::string& what);
    void NotePurchase(int64_t account, const std::string& what); // refuses the second one

    Services& _services;
    std::vector<const Catalogue::Thing*> _forSale;                      // as the content said a moment ago
    std::map<int64_t, std::vector<const Catalogue::Thing*>> _ofTheWeek; // by its start
    int64_t _looked = 0;
};
