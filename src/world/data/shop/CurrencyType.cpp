/*
 * Maps each currency that has an icon to the name of this icon. The returned views refer to string
 * literals, so they stay valid while the program runs.
 */
#include "data/shop/CurrencyType.h"

namespace Orvanta {

std::string_view GetIconPath(CurrencyType currency) {
    switch (currency) {
        case CurrencyType::Gold:
            return "IMG_ui_icon_gold_detail";
        case CurrencyType::Gem:
            return "IMG_ui_icon_gem_detail";
        case CurrencyType::RunnerMaterial:
            return "IMG_ui_icon_currency_Stamp";
        case CurrencyType::SuperCoin:
            return "IMG_ui_icon_currency_SuperCoin";
        // Cash ends up here.
        default:
            return "";
    }
}

}  // namespace Orvanta
