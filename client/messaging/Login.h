#pragma once
#include "client/app/Singleton.h"
#include "engine/object/Signal.h"

/// The player's time at the game server. It begins with a login; a link that breaks and comes back goes on with it. All
/// steps of both ways stand at the beginning of `content/scripts/Boot.lua`.
class Login {
public:
    /// Hears the answer to a return before any feature does.
    static void Init();
    // Both requests are told of as they go out: a server may tell everything before it answers.
    /// A login was requested: everything that was known of the last player is forgotten.
    static void Begin();
    /// A return after a lost link was requested.
    static void Return();

    /// The link is back, and the server knows the player still. Questions without an answer are asked again by
    /// themselves (`Requests`); open screens hear of it as `OnReturn`.
    static Signal<>& Returned();

    /// What is to be done at the next login. Known before the game starts; the answer means nothing.
    static bool Forget(void (*forget)());
};

/// What a manager keeps beside a list: the first one that comes after a login or a return begins it anew. What comes
/// later adds to it, since a server may tell a long list in several messages.
///
///     if (m_lists.IsFirst()) m_records.clear();
class Lists {
public:
    /// For the one that has come just now.
    bool IsFirst();
    /// Before a record is added to so many: throws when nobody has more. A server could go on for ever.
    static void CheckRoom(size_t records);

private:
    int m_visit = 0; // in which the last one came
};

/// A manager of what the server tells of the player. Each login begins with it as it was made:
///
///     class BagManager : public OfLogin<BagManager> { … };
template<class T> class OfLogin : public Singleton<T> {
protected:
    OfLogin() { static_cast<void>(s_isForgotten); }

private:
    static inline const bool s_isForgotten = Login::Forget([] {
        if (!Singleton<T>::Exists()) return;
        T anew;
        std::swap(Singleton<T>::Instance(), anew); // in its place: others may point to it
    });
};
