#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// The kind of servers that a region has, not a stage that players play. Prod means the public servers.
enum class StageType { Unknown, Prod = 4 };

// A region that players can choose, with the addresses of its servers.
struct StageInfo {
    std::string Region = Column("region").Filled();
    StageType Stage = Column("stage");
    std::string NetRegion = Column("net_region");  // the region's name in matches
    // The address at which clients reach the backend, such as https://play.example.org:8100. If it's empty,
    // the game starts its own backend.
    std::string FrontendAddr = Column("frontend_addr");
    // The certificate that authenticates the backend, such as "certificates/world" for the file
    // content/certificates/world.pem. If it's empty, the certificate authorities of the system are trusted.
    std::string FrontendCert = Column("frontend_cert");
    std::string RemoteAssetUrl = Column("remote_asset_url");  // the web server with the region's content
    std::string StorageBucketPath = Column("storage_bucket_path");  // name of the bucket with players' maps
    bool HasCdn = Column("has_cdn");  // whether RemoteAssetUrl also has the players' maps
    // The address that receives analytics events, including its query with ids and keys. If it's empty, none
    // are sent.
    std::string AnalyticsUrl = Column("analytics_url");
    // The id and the secret of the OAuth client with which players sign in to their Google account. If the id
    // is empty, they can't sign in. For desktop apps the secret isn't confidential, because every copy of the
    // game contains it.
    std::string GoogleClientId = Column("google_client_id");
    std::string GoogleClientSecret = Column("google_client_secret");
    std::string GoogleAddress = Column("google_address");  // empty: Google's own address
    std::string WebSite = Column("web_site");              // has the terms of use and the privacy policy
    std::string SupportUrl = Column("support_url");        // the players' community
    std::string SurveyUrl = Column("survey_url");          // a survey for players

    std::string GoogleIssuer() const {
        return GoogleAddress.empty() ? "https://accounts.google.com" : GoogleAddress;
    }
    std::string ServerStatusUrl() const { return RemoteAssetUrl + "/assets/server_status.json"; }
};

namespace DataManager {
inline const Table<StageInfo, &StageInfo::Region> StageInfo{"StageInfo"};
}  // namespace DataManager

}  // namespace Orvanta
