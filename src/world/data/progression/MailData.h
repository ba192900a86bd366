#pragma once

#include "data/progression/MissionData.h"

namespace Orvanta {

// A mail that every player gets once. The backend sends only the keys of the texts, and the client translates
// them.
struct MailData {
    std::string TaskId = Column("task_id").In("MailTaskData");  // the task that gives the rewards
    std::string Sender = Column("sender").Filled();             // a name, or the key of a text
    std::string SubjectKey = Column("subject_key").In(Texts).Filled();
    std::string BodyKey = Column("body_key").In(Texts);
    int Days = Column("days");  // until the mail is deleted
    // The mail comes on this day at the earliest. Only days on which the player plays count, and 1 is the
    // first.
    int Day = Column("day").Default(1);
    // The player must have reached at least MeasureValue in this kind of result, as a total over all matches.
    // By default, the mail has no such condition.
    Orvanta::MissionType MissionType = Column("mission_type").Default(Orvanta::MissionType::None);
    MissionMeasureType MeasureType = Column("measure_type").Default(MissionMeasureType::None);
    int MeasureValue = Column("measure_value").Default(0);
};

namespace DataManager {
inline const Table<Orvanta::MailData, &Orvanta::MailData::TaskId> MailData{"MailData"};
}

}  // namespace Orvanta
