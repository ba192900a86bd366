#pragma once

namespace Orvanta {

enum class CameraMode { Share, Personal };

}  // namespace Orvanta
