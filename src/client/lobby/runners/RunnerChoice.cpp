#include "lobby/runners/RunnerChoice.h"

#include "account/FrontendServiceClient.h"
#include "calls/Hero.h"

namespace Orvanta {

Task<> RunnerChoice::SelectHero(int heroId, int skinId, bool skinOnly) {
    Frontend::SelectHeroRequest request;
    request.set_heroid(std::to_string(heroId));
    request.set_skinid(std::to_string(skinId));
    request.set_skinonly(skinOnly);
    const auto choice = FrontendServiceClient::Instance().Call(Calls::Hero::SelectHero, request);
    co_await choice;
}

}  // namespace Orvanta
