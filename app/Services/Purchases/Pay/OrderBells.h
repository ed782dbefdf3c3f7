#pragma once

#include <QString>

// The silver bells that come with an order of paper books, once the server has been told that it awaits no
// more payment. What couldn't be told is told when the network returns, and at the next start or login.
namespace OrderBells {
void expect(const QString& orderId); // its payment begins; the application may end before it has succeeded
void claim(const QString& orderId);  // it awaits no more payment
void claimExpected();                // the current user's
}
