#include "title/AgreementUI.h"

#include <algorithm>

#include "account/AuthManager.h"
#include "account/OVServiceEndpointFactory.h"
#include "app/Desktop.h"
#include "core/Clock.h"
#include "core/Log.h"
#include "core/Text.h"
#include "data/localization/LocalizationManager.h"
#include "data/localization/TimeUtils.h"
#include "events/EventBus.h"
#include "foundations/Utils.h"
#include "hosted/Analytics.h"
#include "interfaces/MapStore.h"
#include "interfaces/PopupOnError.h"
#include "presentation/UIManager.h"
#include "presentation/popups/CommonLoadingUI.h"
#include "storage/Preferences.h"

namespace Orvanta {

REGISTER_COMPONENT(AgreementUI)

static constexpr std::string_view AgreementKey = "AgreePolicyAndService";
static const PermanentListener<SignOutEvent> forgetAgreement(
    [](const SignOutEvent&) { Preferences().Delete(AgreementKey); });

Task<bool> AgreementUI::GetAgreement() {
    // A region without a storage bucket can't store agreements, so it doesn't ask for any.
    const bool hasBucket = !OVServiceEndpointFactory::CurrentStageInfo().StorageBucketPath.empty();
    const bool hasAgreed = Preferences().Has(AgreementKey);
    if (!hasBucket || hasAgreed) co_return true;
    Analytics::LogEvent("ov_open_agreement");
    const AgreementUI* screen = UIManager::Instance().OpenUI<AgreementUI>();
    if (!screen) throw std::runtime_error("the terms can't be shown");
    const Task<bool> answer = screen->_answer;
    co_return co_await answer;
}

static void OpenPage(const std::string& page) {
    OpenInBrowser(Utils::UrlCombine({OVServiceEndpointFactory::CurrentStageInfo().WebSite, page}));
}

void AgreementUI::OnCreated() {
    for (const Toggle& toggle : _preconditions)
        toggle.Changed().Add(*this, &AgreementUI::OnToggleStateChanged);
    _btnTerms.Clicked().Add([] { OpenPage("terms-of-service/"); });
    _btnPolicy.Clicked().Add([] { OpenPage("privacy-policy/"); });
    _btnAgree.Clicked().Add(*this, &AgreementUI::OnClickClose);
}

Task<> AgreementUI::OnOpen() {
    _answer = TaskSource<bool>();
    const bool hasWebSite = !OVServiceEndpointFactory::CurrentStageInfo().WebSite.empty();
    _btnTerms.SetActive(hasWebSite);
    _btnPolicy.SetActive(hasWebSite);
    for (const Toggle& toggle : _preconditions) toggle.SetOn(false);
    OnToggleStateChanged(/*isOn=*/false);  // SetOn only calls this for toggles that were on
    return {};
}

void AgreementUI::OnToggleStateChanged(bool /*isOn*/) {
    _btnAgree.SetInteractable(std::ranges::all_of(_preconditions, &Toggle::IsOn));
}

// Called when the player agrees. A player who doesn't agree closes the screen with the back key.
Task<> AgreementUI::OnClickCloseAsync() {
    CommonLoadingUI::Open();
    const Task<bool> upload =
        Utils::PopupOnErrorAsync(UploadAgreement(), LocalizationManager::Get("failed_to_upload_agreement"));
    const bool isStored = co_await upload;
    CommonLoadingUI::Close();
    if (isStored) {
        Preferences().Set(AgreementKey, "True");
        Preferences().Save();
        _answer.Complete(true);
    }
    // GetAgreement waits for `_answer`. If the upload has failed, OnClose now completes it with false.
    UIManager::Instance().CloseUI<AgreementUI>();
}

static int64_t UnixMilliseconds(DateTime time) {
    constexpr int64_t ticksPerMillisecond = DateTime::TicksPerSecond / 1000;
    const DateTime unixEpoch = DateTime::FromUnixSeconds(0);
    return (time.Ticks - unixEpoch.Ticks) / ticksPerMillisecond;
}

// Uploads a record of the agreement, which consists of the player's id, the game's version and the time. The
// server that stores maps stores these records too.
Task<> AgreementUI::UploadAgreement() {
    if (!MapStore->Available()) co_return;  // only this device stores the agreement
    const std::string playerId = AuthManager::Instance().User(), version = Utils::GetAppVersion();
    if (playerId.empty()) throw std::runtime_error("User is null");
    const DateTime now = Time().UtcNow();
    const std::string record = Format("{0}\n{1}\n{2}", playerId, version, UnixMilliseconds(now));
    const std::string time = TimeUtils::DateToString(now, "%Y-%m-%d-%H-%M-%S");
    const std::string address =
        Format("{0}/agreement/{1}/{2}.{3}.txt", MapStore->StoreAddress(), playerId, time, version);
    const CancelToken neverCancelled;
    const Task<> upload = MapStore->Upload(record, address, neverCancelled);
    co_await upload;
}

}  // namespace Orvanta
