/*
 * Sells without taking money, and keeps what was bought in one file until it is finished. That
 * file is the only state: buying adds an entry, finishing removes it, and both read and write the
 * whole list.
 */
#include "services/LocalStore.h"

#include "engine/data/JsonForm.h"
#include "engine/storage/Files.h"
#include "engine/storage/Folders.h"
#include "services/LocalEvents.h"

#include <random>

namespace Orvanne::Kestrune {

namespace {

std::filesystem::path TheFile()
{
    return Folders::Data() / "purchases.json";
}

// Four random numbers in a row. `Finish` knows a purchase by its receipt alone, so two purchases
// of one product need different ones.
std::string NewReceipt()
{
    std::random_device chance;
    std::string receipt = "local-";
    for (int i = 0; i < 4; ++i) {
        receipt += std::to_string(chance());
    }
    return receipt;
}

} // namespace

Task<IStoreService::Purchase> LocalStore::BuyAsync(std::string productId, float dollars)
{
    Purchase purchase{productId, NewReceipt()};
    std::vector<Purchase> all = Unfinished();
    all.push_back(purchase);
    // Kept before the charge is noted and before the caller hears of it: if the program ends in
    // between, `Unfinished` still names the purchase.
    Keep(all);
    LocalEvents::Write("store", "charge", {{"product", productId}, {"dollars", dollars}});
    return CompletedTask<Purchase>(purchase);
}

std::vector<IStoreService::Purchase> LocalStore::Unfinished() const
{
    std::vector<Purchase> purchases;
    std::optional<std::string> text = Files::ReadText(TheFile());
    Json all = text ? Json::Parse(*text) : Json();
    if (const JsonList* list = all.AsList()) {
        for (const Json& one : *list) {
            const JsonDictionary& entry = *one.AsDictionary();
            purchases.push_back({ToText(*entry.Find("product")), ToText(*entry.Find("receipt"))});
        }
    }
    return purchases;
}

void LocalStore::Finish(const Purchase& purchase)
{
    std::vector<Purchase> all = Unfinished();
    // By receipt, not by product: of two equal products the other one stays. A receipt that is no
    // longer in the list changes nothing, so finishing twice does no harm.
    std::erase_if(all, [&](const Purchase& one) { return one.Receipt == purchase.Receipt; });
    Keep(all);
}

void LocalStore::Keep(const std::vector<Purchase>& purchases)
{
    JsonList list;
    for (const Purchase& purchase : purchases) {
        list.push_back(JsonDictionary{{"product", purchase.ProductId}, {"receipt", purchase.Receipt}});
    }
    Files::WriteText(TheFile(), Json(std::move(list)).Write());
}

} // namespace Orvanne::Kestrune
