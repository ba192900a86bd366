#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// Which deployment a region belongs to.
enum class StageType { Unknown, Prod = 4 };

// A region that players can choose, and the addresses of all that serves it.
struct StageInfo {
    std::string Region = Column("region").Filled();
    StageType Stage = Column("stage");
    std::string NetRegion = Column("net_region");  // of races with others
    // Accounts: https://play.example.org:8100. If it is empty, the game starts a backend of its own.
    std::string FrontendAddr = Column("frontend_addr");
    // What vouches for that server: "certificates/world" is content/certificates/world.pem. Empty: who vouches for the web.
    std::string FrontendCert = Column("frontend_cert");
    std::string RemoteAssetUrl = Column("remote_asset_url");        // content to download
    std::string StorageBucketPath = Column("storage_bucket_path");  // players' maps; the bare name
    bool HasCdn = Column("has_cdn");                                // it also has maps, to read
    // Takes what Analytics tells, with the ids and keys that it wants. Empty: nobody is told.
    std::string AnalyticsUrl = Column("analytics_url");
    // As what the game is known where players may have an account already: a client for desktop apps. Empty: players can't sign
    // in with one. The secret goes with it, and isn't really one, as each player's game has it.
    std::string GoogleClientId = Column("google_client_id");
    std::string GoogleClientSecret = Column("google_client_secret");
    std::string GoogleAddress = Column("google_address");  // empty: the usual one
    std::string WebSite = Column("web_site");              // with the terms
    std::string SupportUrl = Column("support_url");        // where players help each other
    std::string SurveyUrl = Column("survey_url");          // and say what they think

    std::string GoogleIssuer() const {
        return GoogleAddress.empty() ? "https://accounts.google.com" : GoogleAddress;
    }
    std::string ServerStatusUrl() const { return RemoteAssetUrl + "/assets/server_status.json"; }
};

namespace DataManager {
inline const Table<StageInfo, &StageInfo::Region> StageInfo{"StageInfo"};
}  // namespace DataManager

}  // namespace Orvanta
