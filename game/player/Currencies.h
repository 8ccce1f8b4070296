#pragma once
#include <cstdint>

/// The rows of the table client_currency, which messages and other tables name.
struct Currencies {
    enum : int32_t { Gold = 2, Diamonds = 3, Stamina = 4, HeroExperience = 5, StarDust = 6, MoonCrystal = 7 };
};
