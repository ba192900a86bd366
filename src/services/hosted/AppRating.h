#pragma once

#include <string_view>

#include "tasks/Task.h"

// Whether the player is asked to rate the game: after a certain stage of two themes, once each, and never after a yes.
//
//     if (AppRating::ShouldAsk("Prologue", 7))
//         CommonDialogUI::Open(LocalizationManager::Get("android_app_rating_msg"),
//             [] { AppRating::OpenReview("Prologue"); }, [] { AppRating::OnClickNo("Prologue"); });

namespace Orvanta::AppRating {

bool ShouldAsk(std::string_view theme, int stage);  // true counts as asked
Task<> OpenReview(std::string theme);               // the player said yes
void OnClickNo(std::string_view theme);

}  // namespace Orvanta::AppRating
