#include "core/Checksum.h"

#include <gtest/gtest.h>

namespace Orvanta {

// Both examples are from the RFCs of MD5 and PKCE.
TEST(Checksum, MatchesPublishedExamples) {
    EXPECT_EQ(Md5Base64("message digest"), "+WtpfXy3k41SWi8xqvFh0A==");
    EXPECT_EQ(Base64Url(Sha256("dBjftJeZ4CVP-mB92K27uhbUJU1p1r_wW1gFWFOEjXk")),
        "E9Melhoa2OwvFrEMTJguCHaoeK1t8URWbuGJSstw-cM");
}

}  // namespace Orvanta
