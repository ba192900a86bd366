#include "signin/SignInDonePage.h"

#include "core/Text.h"
#include "data/localization/LocalizationManager.h"

namespace Orvanta {

static constexpr std::string_view style = R"(
    body { display: grid; place-content: center; min-height: 90vh; text-align: center; color: white; background: #2f6fed;
           font-family: system-ui, sans-serif; }
    h1 { font-size: 3em; margin: 0.3em; }
    p { font-size: 1.4em; }
)";

// The page must not refer to other files, because the game's web server stops right after sending it. The
// empty icon keeps the browser from requesting one. The script removes the sign-in code from the browser's
// address bar.
std::string SignInDonePage() {
    constexpr std::string_view page = R"(<!doctype html>
<meta charset="utf-8">
<meta name="viewport" content="width=device-width">
<link rel="icon" href="data:,">
<title>Orvanta</title>
<script>history.replaceState(null, "", "/")</script>
<style>{0}</style>
<h1>{1}</h1>
<p>{2}</p>
)";
    return Format(
        page, style, LocalizationManager::Get("web_page_done"), LocalizationManager::Get("web_page_close"));
}

}  // namespace Orvanta
