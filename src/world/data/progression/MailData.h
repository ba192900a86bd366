#pragma once

#include "data/progression/MissionData.h"

namespace Orvanta {

// A letter that every player gets once. The backend sends only the keys of the texts, and the client
// translates them.
struct MailData {
    std::string TaskId = Column("task_id").In("MailTaskData");  // the task that gives the rewards
    std::string Sender = Column("sender").Filled();             // a name, or the key of a text
    std::string SubjectKey = Column("subject_key").In(Texts).Filled();
    std::string BodyKey = Column("body_key").In(Texts);
    int Days = Column("days");  // until the letter is deleted
    // The letter comes on this day at the earliest. The first day is 1, and only days on which the player
    // plays count.
    int Day = Column("day").Default(1);
    // The letter comes when the player's results of this kind, added up over all matches, are at least
    // MeasureValue. By default, the letter has no such condition.
    Orvanta::MissionType MissionType = Column("mission_type").Default(Orvanta::MissionType::None);
    MissionMeasureType MeasureType = Column("measure_type").Default(MissionMeasureType::None);
    int MeasureValue = Column("measure_value").Default(0);
};

namespace DataManager {
inline const Table<Orvanta::MailData, &Orvanta::MailData::TaskId> MailData{"MailData"};
}

}  // namespace Orvanta
