#pragma once

#include <QDebug>
#include <QString>

#include <functional>

// The levelled log: LogWarning("overflow %1 of %2", index, count). Every line carries file, function and
// line.
#define LogError(...) LOG_AT(Error, __VA_ARGS__)
#define LogWarning(...) LOG_AT(Warning, __VA_ARGS__)
#define LogInfo(...) LOG_AT(Info, __VA_ARGS__)
#define LogDebug(...) LOG_AT(Debug, __VA_ARGS__)
#define LogVerbose(...) LOG_AT(Verbose, __VA_ARGS__)

#define LOG_AT(Level, ...)                                                                                   \
    do {                                                                                                     \
        if (Log::shows(Log::Level))                                                                          \
            Log::write({Log::Level, __FILE__, __func__, __LINE__, Log::format(__VA_ARGS__)});                \
    } while (false)

namespace Log {
enum Level { Off, Error, Warning, Info, Debug, Verbose };

struct Line {
    Level level;
    const char* file;
    const char* function;
    int line;
    QString message;

    QString text() const; // "W UIView.cpp:12 addSubview: message"
};

// What is shown: lines up to this level. The environment variable LOG_LEVEL (error … verbose) sets the start.
void setLevel(Level level);
bool shows(Level level);

// Where lines go; the standard error stream when there is none. May be called from any thread.
using Sink = std::function<void(const Line&)>;
Sink setSink(Sink sink); // answers the one before

void write(const Line& line);

template <typename T>
QString textOf(const T& value) {
    if constexpr (std::is_convertible_v<T, QString>)
        return value;
    else if constexpr (requires {
                           { value.text() } -> std::convertible_to<QString>;
                       })
        return value.text();
    else {
        QString text;
        QDebug(&text).noquote().nospace() << value;
        return text;
    }
}

template <typename... Arguments>
QString format(const QString& message, const Arguments&... arguments) {
    if constexpr (sizeof...(arguments) == 0)
        return message;
    else
        return message.arg(textOf(arguments)...);
}
}
