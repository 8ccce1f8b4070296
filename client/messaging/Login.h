#pragma once
#include "client/app/Singleton.h"
#include "engine/object/Signal.h"

/// The player's time at the game server. It begins with a login; a link that breaks and comes back goes on with it.
class Login {
public:
    /// Hears of both moments before any feature does.
    static void Init();
    /// Somebody asks to be let in: all that is known of the player before is forgotten. `NetworkManager` says so, since
    /// a server may tell of the new one before it answers.
    static void Begin();

    /// The link is back, and the server knows the player still. Questions without an answer are asked again by
    /// themselves (`Requests`); open screens hear of it as `OnReturn`.
    static Signal<>& Returned();
    /// Another number after each login and each return. The first list that comes under it is all there is.
    static int Visit();

    /// What is to be done at the next login. Known before the game starts; the answer means nothing.
    static bool Forget(void (*forget)());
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
