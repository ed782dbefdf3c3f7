#pragma once

#include "platform/filehosts/HostPage.h"

#include <QByteArray>

#include <functional>
#include <memory>

#include <sys/types.h>

// A program of our own that opens a foreign file (platform/filehosts). Whatever the file does in there ends
// no more than this program, and takes no more than the time and the memory that it is given. One thread at a
// time.
class FileHost {
public:
    enum Outcome {
        Answered,
        TookTooLong, // and would do so again
        Failed,      // it has crashed or taken too much memory, and would do so again
        Killed       // by somebody else, or because it stood still or nobody wanted the answer any more
    };

    // How long it may stand still: a disk may have to wake up. Tests need less.
    static inline int patientSeconds = 10;

    // One is always started ahead, as starting takes longer than most answers. The argument is for the
    // program.
    static std::unique_ptr<FileHost> start(const QByteArray& program, const QByteArray& argument = {});
    ~FileHost(); // ends it
    FileHost(const FileHost&) = delete;
    FileHost& operator=(const FileHost&) = delete;

    // Waits for the answer, which takes the question's place. Whether anybody still wants it is asked again
    // and again: the program then gets a moment to leave its work, and is ended. It gets the file open, if
    // there is one. Without seconds it goes on with the question before.
    template <typename Call>
    Outcome ask(Call& call, int seconds, const std::function<bool()>& isWanted, int file = -1) {
        static_assert(HostPage::call + sizeof(Call) <= HostPage::size);
        return ask(&call, sizeof call, seconds, isWanted, file);
    }

    // What lies behind the page, as far as it goes; or nothing but the whole length.
    QByteArray read(qint64 length) const;
    bool readInto(void* target, qint64 length) const;
    void write(const QByteArray& bytes) const;

private:
    FileHost(const QByteArray& program, const QByteArray& argument);
    Outcome ask(void* call, size_t size, int seconds, const std::function<bool()>& isWanted, int file);
    Outcome end();
    bool isIdle() const;

    pid_t process = 0; // 0 when it has ended
    int socket = -1, memory = -1;
    HostPage* page = nullptr;
};
