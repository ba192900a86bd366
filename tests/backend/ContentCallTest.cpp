/*
 * Downloads files from a backend through the Content call, without signing in. One Fetch overload
 * requests the bytes from a given offset, and the other repeats this until the file is complete.
 * The test reads the catalogue first, because the path of a file on the server is formed from the
 * checksum listed there.
 */
#include <gtest/gtest.h>

#include <string>

#include "BackendServer.h"
#include "assets/Catalogue.h"
#include "assets/OfferedContent.h"
#include "calls/Content.h"
#include "connection/calls/GrpcUtils.h"
#include "core/Clock.h"
#include "core/Files.h"
#include "core/GameInstance.h"
#include "support/CallResults.h"
#include "support/FreshFolder.h"

namespace Orvanta {
namespace {

class BackendContent : public testing::Test {
protected:
    GameInstance instance;
    GameInstance::Scope scope{instance};

    BackendContent() { Time().Drive({}); }

    static Task<Frontend::ContentResponse> Fetch(
        const BackendServer& backend, std::string_view file, uint64_t begin) {
        Frontend::ContentRequest request;
        request.set_file(std::string(file));
        request.set_begin(begin);
        return GrpcUtils::GetChannel(backend.Address(), backend.Certificate())
            .Call(Calls::Content::Fetch, request);
    }
    static std::string Fetch(const BackendServer& backend, std::string_view file) {
        std::string content;
        // The size collected so far is the next offset, so the parts join without gaps or
        // overlaps. An empty part must end the loop too, or a file that stays shorter than
        // announced would be requested forever.
        for (;;) {
            const auto part = ResultOf(Fetch(backend, file, content.size()));
            content += part.content();
            if (part.content().empty() || content.size() >= part.size()) return content;
        }
    }
};

TEST_F(BackendContent, CanBeFetchedInPartsWithoutAnAccount) {
    const std::string addedContent = FreshFolder(), song(700'001, 'x');
    ReplaceFile(addedContent + "/music/harder.ogg", song);
    const BackendServer backend({.Folder = FreshFolder(), .ContentFolders = {addedContent}});
    const auto& [assets, tables] = OfferedContent::CataloguePaths;
    const auto catalogue = Catalogue::FromText(Fetch(backend, assets));
    EXPECT_TRUE(Fetch(backend,
                    OfferedContent::PathOnServer(catalogue.Files.at("music/harder.ogg").Checksum)) == song);
    EXPECT_TRUE(Catalogue::FromText(Fetch(backend, tables)).Files.empty());

    EXPECT_EQ(ResultOf(Fetch(backend, assets, UINT64_MAX)).content(), "");
    // The song exists, but isn't offered under its plain name, so this name is rejected like the
    // others.
    for (const char* file : {"", "music/harder.ogg", "../accounts.db", "files/"})
        EXPECT_EQ(CodeOf(Fetch(backend, file, 0)), StatusCode::NotFound) << file;
}

}  // namespace
}  // namespace Orvanta
