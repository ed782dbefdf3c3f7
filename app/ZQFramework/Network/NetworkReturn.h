#pragma once

#include "platform/core/AsyncTask.h"

#include <QUrl>

// The servers answer again, after requests that brought no answer; or the window, a network or a server comes
// back, so that they might. Without an object.
//
// Whatever shows that something could not be fetched hears of it and asks again, by itself and silently;
// pages with the prompt of a failure do already, lists whose next page has failed, and those that may load
// silently (ZQViewController.h). Nobody needs a rhythm of his own: after a failure the server is called on at
// growing intervals, for a connection and nothing more, until it takes one.
inline const QString NetworkDidReturnNotification = QStringLiteral("NetworkDidReturnNotification");

// For what is fetched once for the whole run: asks, and asks again whenever the network returns, until it has
// worked.
void askUntilItWorks(const std::function<AsyncTask<>()>& ask);

// Somebody shows that something has failed, though perhaps the server has answered, but no sense.
void awaitNetwork();

// As each request ends, also those past ZQNetworking. A page in place of an answer is none: it comes from a
// network that one has to sign in to first, as in hotels.
void noteRequest(bool hasAnswer, const QUrl& address);
