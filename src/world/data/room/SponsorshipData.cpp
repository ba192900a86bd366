#include "data/room/SponsorshipData.h"

#include "data/localization/LocalizationManager.h"

namespace Orvanta {

std::string SponsorshipData::SponsorshipName() const {
    return LocalizationManager::Get(SponsorshipNameKey);
}

}  // namespace Orvanta
