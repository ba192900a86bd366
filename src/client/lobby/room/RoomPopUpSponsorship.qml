import QtQuick
import Orvanta

ClosablePopup {
    title: Words.room_sponsorship

    Row {
        spacing: Look.margin
        ScrollArea {
            objectName: "_sponsorshipList"
            property real contentSpace: 14
            width: 560
            height: 460
        }
        Column {
            width: 680
            spacing: Look.gap
            Row {
                spacing: Look.gap
                Picture { objectName: "_imageSponsorshipIcon"; width: 130; height: 130 }
                Label { objectName: "_textSponsorshipName"; height: 130; font { pixelSize: 44; weight: Look.heavy } }
            }
            Row {
                spacing: 20
                Repeater {
                    model: 3
                    RoomSponsorshipRewardSlotUI { objectName: "_rewardSlots" }
                }
            }
        }
    }
    Label { text: Words.room_sponsorship_hint; color: Look.textFaint; font.pixelSize: Look.small }
    PushButton { objectName: "_btnAccept"; anchors.right: parent.right; text: Words.room_sponsorship_accept; color: Look.primary }
}
