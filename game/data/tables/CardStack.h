#pragma once

#include "engine/data/Fields.h"

#include <numeric>

namespace Orvanne::Kestrune {

class BoostInfo;
class EquipmentItem;
class UserParametrInfo;

/// Some cards of one kind.
template <class T>
struct CardStack
{
    std::shared_ptr<const T> Card;
    int32_t Count = 0;

    static void Describe(Fields& fields) { fields("id", &CardStack::Card)("count", &CardStack::Count); }
};

using EquipmentCards = CardStack<EquipmentItem>;
using SkillCards = CardStack<UserParametrInfo>;
using BoostCards = CardStack<BoostInfo>;

/// One stack a card: what is there already grows.
template <class T>
void AddCards(std::vector<CardStack<T>>& stacks, const std::vector<CardStack<T>>& added)
{
    for (const CardStack<T>& stack : added) {
        auto same =
            std::find_if(stacks.begin(), stacks.end(), [&](const auto& known) { return known.Card == stack.Card; });
        if (same == stacks.end()) {
            stacks.push_back(stack);
        } else {
            same->Count += stack.Count;
        }
    }
}

template <class T>
int CountCards(const std::vector<CardStack<T>>& stacks)
{
    return std::accumulate(stacks.begin(), stacks.end(), 0,
                           [](int sum, const auto& stack) { return sum + stack.Count; });
}

} // namespace Orvanne::Kestrune

namespace Orvanne {

/// [{"id": "power", "count": 3}, …], or shorter {"power": 3, …}. What this version of the game doesn't know is left
/// out.
template <class T>
struct JsonForm<std::vector<Kestrune::CardStack<T>>>
{
    using Stack = Kestrune::CardStack<T>;

    static void Read(const Json& json, std::vector<Stack>& value)
    {
        value.clear();
        if (const JsonDictionary* counts = json.AsDictionary()) {
            for (const auto& [id, count] : *counts) {
                Stack stack;
                JsonForm<std::shared_ptr<const T>>::Read(Json(id), stack.Card);
                JsonForm<int32_t>::Read(count, stack.Count);
                Add(value, std::move(stack));
            }
        } else if (const JsonList* list = json.AsList()) {
            for (const Json& element : *list) {
                if (element.AsDictionary()) {
                    Add(value, FromJson<Stack>(element));
                }
            }
        }
    }
    static Json Write(const std::vector<Stack>& value)
    {
        return Detail::ListForm<std::vector<Stack>, Stack>::Write(value);
    }

private:
    static void Add(std::vector<Stack>& stacks, Stack stack)
    {
        if (stack.Card) {
            stacks.push_back(std::move(stack));
        }
    }
};

} // namespace Orvanne
