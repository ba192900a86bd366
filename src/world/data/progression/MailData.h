#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A letter that everybody finds in the mail box once. It is sent as its keys, and each player's game knows the words.
struct MailData {
    std::string TaskId = Column("task_id").In("MailTaskData");  // claims what is in it
    std::string Sender = Column("sender").Filled();
    std::string SubjectKey = Column("subject_key").In(Texts).Filled();
    std::string BodyKey = Column("body_key").In(Texts);
    int Days = Column("days");  // until it goes
};

namespace DataManager {
inline const Table<Orvanta::MailData, &Orvanta::MailData::TaskId> MailData{"MailData"};
}

}  // namespace Orvanta
