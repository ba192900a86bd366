#pragma once

#include "data/tables/Table.h"

namespace Orvanta {

// A letter that everybody finds in the mail box once. The backend doesn't know who reads which language, so the texts
// have all of them.
struct MailData {
    std::string TaskId = Column("task_id").In("MailTaskData");  // claims what is in it
    std::string Sender = Column("sender").Filled();
    std::string Subject = Column("subject").Filled();
    std::string Body = Column("body");
    int Days = Column("days");  // until it goes
};

namespace DataManager {
inline const Table<Orvanta::MailData, &Orvanta::MailData::TaskId> MailData{"MailData"};
}

}  // namespace Orvanta
