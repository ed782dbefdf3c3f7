#pragma once

#include <QVariantMap>

#include <functional>
#include <optional>

// A phone's home belongs to one process at a time, so that two never overwrite each other's settings and
// drafts. Whoever starts on it later hands over what it was asked for, and ends.
namespace HomeOwner {
// Nothing when the home is ours from now on. Otherwise it has an owner, who has taken the request: what that
// objects to, or an empty text.
std::optional<QString> takeHomeOrHandOver(const QVariantMap& request);

// What later starts ask for; the answer is an objection or an empty text.
using Answer = std::function<QString(const QVariantMap& request)>;
void answerLaterStarts(const Answer& answer);
void answerNoMore(); // before the end: a later start then waits until the home is free
}
