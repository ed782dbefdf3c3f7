/*
 * Filters log lines by level and hands those that are written to one replaceable sink, or to the
 * standard error stream when none is set. The level is an atomic that shows() reads without a
 * lock, so a hidden line costs little. The sink sits behind a mutex as a shared pointer, which
 * lets write() take its own hold and call it unlocked.
 */
#include "platform/core/Log.h"

#include <QDateTime>
#include <QFileInfo>

#include <atomic>
#include <cstdio>
#include <mutex>

namespace {
constexpr const char* levelNames[] = {"off", "error", "warning", "info", "debug", "verbose"};

// A name's place in levelNames is its level, so "warning" at place 2 gives Warning. An unset or
// unknown value falls back to Info.
Log::Level levelAtStart() {
    const QByteArray wanted = qgetenv("LOG_LEVEL").toLower();
    for (int level = Log::Off; level <= Log::Verbose; ++level)
        if (wanted == levelNames[level]) return Log::Level(level);
    return Log::Info;
}

std::atomic<Log::Level>& currentLevel() {
    static std::atomic<Log::Level> level{levelAtStart()};
    return level;
}

struct Output {
    std::mutex mutex;
    std::shared_ptr<Log::Sink> sink;

    static Output& shared() {
        static auto* output = new Output; // objects that end after main() still log
        return *output;
    }
};

void print(const Log::Line& line) {
    const QString time = QDateTime::currentDateTime().toString(u"HH:mm:ss.zzz");
    const QByteArray text = (time + ' ' + line.text() + '\n').toUtf8();
    std::fwrite(text.constData(), 1, text.size(), stderr);
}
}

QString Log::Line::text() const {
    const QChar letter = QChar(levelNames[level][0]).toUpper();
    return QStringLiteral("%1 %2:%3 %4: %5")
        .arg(letter, QFileInfo(QString::fromUtf8(file)).fileName(), QString::number(line),
             QString::fromUtf8(function), message);
}

void Log::setLevel(Level level) { currentLevel() = level; }

bool Log::shows(Level level) { return level <= currentLevel().load(std::memory_order_relaxed); }

Log::Sink Log::setSink(Sink sink) {
    auto next = sink ? std::make_shared<Sink>(std::move(sink)) : nullptr;
    std::lock_guard lock(Output::shared().mutex);
    // After the swap, next holds the former sink. It is copied out rather than moved, since
    // another thread may still be calling it through its own pointer.
    std::swap(Output::shared().sink, next);
    return next ? *next : Sink();
}

void Log::write(const Line& line) {
    std::shared_ptr<Sink> sink;
    {
        // The lock covers only the copy, so a sink may itself log or call setSink() without a
        // deadlock.
        std::lock_guard lock(Output::shared().mutex);
        sink = Output::shared().sink;
    }
    sink ? (*sink)(line) : print(line);
}
