/*
 * Sends real requests to a local web server and runs frames until they end. The tests cover
 * responses, failures, cancelling and the encoding of forms. BodyOrError turns both outcomes into
 * a text, so that one comparison checks either.
 */
#include "web/WebRequest.h"

#include "core/Clock.h"
#include "core/GameInstance.h"
#include "loop/Frame.h"
#include "support/WebServer.h"

namespace Orvanta {
namespace {

class WebRequests : public testing::Test {
protected:
    void SetUp() override { Time().Drive({}); }

    // Returns the body of the response or the text of the error.
    static std::string BodyOrError(const Task<WebResponse>& request) {
        // Gives up after 5000 frames, which is about 83 seconds of frame time but can pass in
        // little more than 5 real seconds. The sleep leaves the server time to answer.
        for (int frame = 0; frame < 5000 && !request.Done(); ++frame) {
            RunFrame(1.0 / 60);
            std::this_thread::sleep_for(std::chrono::milliseconds(1));
        }
        try {
            return request.Result().Body;
        } catch (const std::exception& error) {
            return error.what();
        }
    }

    static bool Fails(const Task<WebResponse>& request) {
        // Runs the request to its end first, since a pending one hasn't failed yet.
        BodyOrError(request);
        return request.Failed();
    }

    WebServer server;
    GameInstance instance;
    // Declared after the instance, so that it ends before the instance is destroyed.
    GameInstance::Scope scope{instance};
};

TEST_F(WebRequests, ReturnTheBodyAndTheHeaders) {
    server.Put("/harbour.png", {"a picture", "Content-MD5: abc==\r\n"});
    const Task<WebResponse> picture = WebGet(server.Address() + "/harbour.png");
    const Task<WebResponse> head = WebHead(server.Address() + "/harbour.png");
    EXPECT_EQ(BodyOrError(picture), "a picture");
    EXPECT_EQ(BodyOrError(head), "");
    // The server sent "Content-MD5", so names of headers must match in any case. A missing header
    // is "", not an error.
    EXPECT_EQ(head.Result().Header("content-md5"), "abc==");
    EXPECT_EQ(head.Result().Header("x-other"), "");
}

TEST_F(WebRequests, FailIfTheResponseIsIncomplete) {
    server.Put("/cut.png", {.Body = std::string(1000, 'x'), .IsCutOff = true});
    EXPECT_TRUE(Fails(WebGet(server.Address() + "/cut.png")));
    EXPECT_EQ(BodyOrError(WebGet(server.Address() + "/none.png")), "the server answered with status 404");
    EXPECT_TRUE(Fails(WebGet("file:///etc/passwd"))) << "addresses of files must be rejected";
}

TEST_F(WebRequests, EndAtOnceWhenCancelled) {
    server.Put("/map.lm", {"a map"});
    CancelSource cancel;
    const Task<WebResponse> map = WebGet(server.Address() + "/map.lm", cancel.Token());
    cancel.Cancel();
    // No frame runs between cancelling and this check, so the task must fail within Cancel.
    EXPECT_TRUE(map.Failed());
    EXPECT_EQ(BodyOrError(WebGet(server.Address() + "/map.lm")), "a map")
        << "other requests must not be cancelled";
}

TEST_F(WebRequests, EncodeFormsSoThatTheyCanBeDecoded) {
    // The values contain the separators of forms, a percent sign, text beyond ASCII and nothing at
    // all.
    const WebForm form{{"who", "Kim & Lee"}, {"where", "서울=100%"}, {"why", ""}};
    server.Put("/tell", {"heard"});
    EXPECT_EQ(BodyOrError(WebPost(server.Address() + "/tell", form)), "heard");
    EXPECT_EQ(WebForm(server.LastPostBody()), form) << server.LastPostBody();
    // The first of two equal names wins, and the malformed parts after it must do no harm.
    EXPECT_EQ(WebForm("who=Kim+%26+Lee&who=me&alone&half=%4&=").Get("who"), "Kim & Lee");
}

}  // namespace
}  // namespace Orvanta
