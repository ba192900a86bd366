/*
 * Looks up the localized name of a sponsorship and decides by its stadium whether it is available.
 */
#include "data/room/SponsorshipData.h"

#include "data/constants/GameConfigData.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string SponsorshipData::SponsorshipName() const {
    return LocalizationManager::Get(SponsorshipNameKey);
}

// The limit itself is closed: if it is 5, stadium 4 is active and stadium 5 isn't.
bool SponsorshipData::IsActive() const {
    return UnlockStadium < DataManager::GameConfig->SponsorshipClosedFromStadium;
}

}  // namespace Orvanta
