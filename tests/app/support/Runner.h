#pragma once

#include <QStringList>

// Runs each test in a process of its own, as many side by side as there are cores, and shows what those have
// said that fail. Answers whether all have passed. For a process without threads or an application object.
bool runSideBySide(const QStringList& tests);
