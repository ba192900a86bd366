#pragma once

#include "data/progression/MissionData.h"

namespace Orvanta {

// A letter that everybody finds in the mail box once. It is sent as its keys, and each player's game knows the words.
struct MailData {
    std::string TaskId = Column("task_id").In("MailTaskData");  // claims what is in it
    std::string Sender = Column("sender").Filled();             // a name, or its key
    std::string SubjectKey = Column("subject_key").In(Texts).Filled();
    std::string BodyKey = Column("body_key").In(Texts);
    int Days = Column("days");  // until it goes
    // When it comes: on the player's first day, second day...
    int Day = Column("day").Default(1);
    // ... and when the player has done so much of this in all.
    Orvanta::MissionType MissionType = Column("mission_type").Default(Orvanta::MissionType::None);
    MissionMeasureType MeasureType = Column("measure_type").Default(MissionMeasureType::None);
    int MeasureValue = Column("measure_value").Default(0);
};

namespace DataManager {
inline const Table<Orvanta::MailData, &Orvanta::MailData::TaskId> MailData{"MailData"};
}

}  // namespace Orvanta
