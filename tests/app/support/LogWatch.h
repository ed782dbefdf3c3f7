#pragma once

// The other side of Logged.h, for the test's process.
namespace LogWatch {
void begin();
void end(); // fails for the errors that were expected and have not come
}
