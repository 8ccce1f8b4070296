#include "tests/tour/Tour.h"

TOUR(StaminaIsBoughtForDiamonds) {
    i.Enter([](practice::Player& me) { me.Of<practice::Profile>().currency[practice::Stamina] = 40; });
    i.Press("CurrencyWindow/energy_img/times_btn");
    i.See("VitalityTimerWindow");
    i.Wait(1.5f);
    i.Shoot("stamina_times");
    i.Press("VitalityTimerWindow/colse_btn");
    i.Press("CurrencyWindow/diamond_img/tip_btn");
    i.See("CurrencyWindow/currency_type_name_txt", "鑽石");
    i.Shoot("diamonds_explained");
    i.Press("CurrencyWindow/currency_reminder_btn");
    i.CantSee("CurrencyWindow/currency_reminder_nilc");
    i.Press("CurrencyWindow/energy_img/plus_btn");
    i.Shoot("buy_stamina");
    i.Press("BuyVitalityWindow/yes_btn");
    i.CantSee("BuyVitalityWindow");
    i.See("GetItemWindow");
    i.Wait(2);
    i.Shoot("stamina_bought");
    EXPECT_GT(i.Me().Has(practice::Stamina), 40);
}
