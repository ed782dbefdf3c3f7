#pragma once

#include "app/ZQ50API/Post/PostRecords.h"
#include "app/ZQFramework/Network/ServersTime.h"

// Whole seconds until the vote closes; it is open while there is one.
inline qint64 leavingSeconds(const BarPostListModel& post) {
    return qint64(double(post.deadline / 1000) - serversTime());
}

inline bool hasVoted(const BarPostListModel& post) { return post.voteInfo && post.voteInfo->hasVote(); }
inline bool showsResults(const BarPostListModel& post) { return leavingSeconds(post) <= 0 || hasVoted(post); }
