#pragma once

#include "app/ZQ50API/Bar/BarRecords.h"

// What the user is to a bar, as its memberStatus has it.
namespace BarStanding {
inline const QString member = "1", applicant = "2", master = "3", stranger = "4";

// None for a status that says neither.
inline std::optional<bool> isMember(const BarDetailInfoModel& bar) {
    if (QStringList{member, applicant, master}.contains(bar.memberStatus)) return true;
    return bar.memberStatus == stranger ? std::optional(false) : std::nullopt;
}

// Also counts the user in or out, unless that has been done.
inline void setMember(BarDetailInfoModel& bar, bool joins) {
    if (isMember(bar) == joins) return;
    bar.memberStatus = joins ? member : stranger;
    bar.memberNum = std::max<qint64>(0, bar.memberNum + (joins ? 1 : -1));
}
}
