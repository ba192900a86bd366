import QtQuick
import Orvanta

MapFilters {
    id: filters
    FilterTab { objectName: "all"; group: filters.group; text: Words.world_all }
    FilterTab { objectName: "created"; group: filters.group; filter: "publishStatus"; value: "Created"; text: Words.publish_status_created }
    FilterTab { objectName: "submitted"; group: filters.group; filter: "publishStatus"; value: "Submitted"; text: Words.publish_status_submitted }
    FilterTab { objectName: "rejected"; group: filters.group; filter: "publishStatus"; value: "Rejected"; text: Words.publish_status_rejected }
    FilterTab { objectName: "published"; group: filters.group; filter: "publishStatus"; value: "Published"; text: Words.publish_status_published }
}
