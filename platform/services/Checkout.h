#pragma once

#include "platform/core/AsyncTask.h"

#include <QUrl>

// What the phone's store and the two payment kits have in common on this machine, where no money moves:
// somebody decides how a payment ends. Main thread only.
namespace Checkout {
enum class Outcome { Paid, Cancelled, Failed, Silent }; // a silent payment is never answered

struct Bill {
    QString service;
    QString subject;
    QString amount; // in yuan; empty when the service isn't told
};

// The application lends them a sheet on which a person decides, a sign that a payment is being made, and the
// way by which links come back.
using Sheet = std::function<AsyncTask<Outcome>(const Bill&)>;
using Waiting = std::function<void(const AsyncTask<Outcome>& payment)>;
void connect(Sheet sheet, Waiting showWaiting, std::function<void(const QUrl&)> openLink);
void setOutcome(std::optional<Outcome> outcome); // for tests: in place of the sheet

// For the services.
AsyncTask<Outcome> decide(const Bill& bill);
// A payment that is made is told to the seller, and has failed unless the seller accepts the notice. Only
// a seller on this machine is told.
AsyncTask<Outcome> decideAndNotify(const Bill& bill, const QUrl& notice);
void answer(const QUrl& link);
}
