#pragma once
#include "client/platform/phone/Phone.h"

/// The publisher's login and personal centre.
struct SDKManagerQZ {
    static void OnSDKLogin() {
        if (Phone* phone = Phone::Current()) phone->startLogin();
    }
    static void OpenPerson() {
        if (Phone* phone = Phone::Current()) phone->openPerson();
    }
};
