#pragma once

#include <QString>

// What a page says in passing. It is shown by the floor above, which sets this.
using PassingMessage = void (*)(const QString& message);
extern PassingMessage showPassingMessage;
