import Orvanta

ControlButton { picture: "slide"; control: "<Gamepad>/rightTrigger"; color: Look.secondary }
