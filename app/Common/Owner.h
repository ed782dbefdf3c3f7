#pragma once

#include <QString>

// What one person keeps on the phone is hidden from the next (README.md). Main thread only.
namespace Owner {
QString current(); // the public id of whoever uses the application, guests too; empty before the first guest

// The key of the user defaults under which the current user has a value of his own. What earlier versions
// kept there for the whole phone goes to the first who asks.
QString key(const QString& name);
}
