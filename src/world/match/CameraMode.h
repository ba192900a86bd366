#pragma once

namespace Orvanta::Core {

enum class CameraMode { Share, Personal };

}  // namespace Orvanta::Core
