#pragma once

#include <QString>

// The application's own folders. All lie below one home, which the environment variable VELMORA_HOME or a
// test may choose. A folder is made when it is asked for.
namespace Sandbox {
QString home();
void setHome(const QString& path); // before anything else uses the sandbox

QString documents(); // the user's: files put here are offered for import
QString library();
QString caches();
QString temporary();
}
