import QtQuick
import Orvanta

LevelNamePopup {
    title: Words.map_create_title
    confirm: Words.map_create
}
