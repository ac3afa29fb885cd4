/*
 * Answers each request with a task that is already canceled, so a caller without the library goes
 * the same way as when the player backs out.
 */
#include "services/ISocialNetwork.h"

namespace Orvanne::Kestrune {

namespace {

template <class T>
Task<T> Canceled()
{
    TaskSource<T> source;
    source.TrySetCanceled();
    return source.Task();
}

} // namespace

Task<JsonDictionary> ISocialNetwork::LogIn()
{
    return Canceled<JsonDictionary>();
}
Task<JsonDictionary> ISocialNetwork::LoadFriends()
{
    return Canceled<JsonDictionary>();
}
Task<Picture> ISocialNetwork::LoadPortrait(std::string)
{
    return Canceled<Picture>();
}

} // namespace Orvanne::Kestrune
