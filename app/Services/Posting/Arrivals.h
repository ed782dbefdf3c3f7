#pragma once

#include <QString>

class BarPostListModel;
class Publication;

// The drafts of what stands in lists once it is published.
namespace DraftKeys {
inline const QString post = "postDraft", vote = "voteDraft", activity = "activityDraft",
                     guide = "strategyDraft";
}

// For lists: what they show has arrived, though its answer may have been lost (Draft::noteListed).
void noteListed(const BarPostListModel& post);
void noteListed(const Publication& own); // a post or a guide of the user's
void noteListedGuide(const QString& title, qint64 created);
