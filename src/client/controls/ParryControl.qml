import Orvanta

ControlButton { picture: "parry"; control: "<Gamepad>/rightTrigger"; color: Look.secondary }
