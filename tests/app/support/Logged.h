#pragma once

#include <QString>

// An error in the log fails the test, unless it has said before that it expects one with this in its text. It
// then fails when none comes.
void expectError(const QString& part);
void tolerateErrors(); // any, for a test whose server talks nonsense at random

// Whether, and how often, a line of any level has had this in its text.
int timesLogged(const QString& part);
inline bool logged(const QString& part) { return timesLogged(part) > 0; }
