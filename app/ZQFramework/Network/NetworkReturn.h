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

// As each request ends, also those past ZQNetworking. A stranger is a network that answers everything itself
// until one has signed in to it, as in hotels. He takes all connections, so the servers aren't called on:
// their next answer is the return.
enum class Answerer { None, Server, Stranger };
void noteRequest(Answerer answerer, const QUrl& address);
