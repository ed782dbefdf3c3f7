/*
 * Starts helper programs and talks to each through a memory file and a socket. The file's first
 * page carries the question and then its answer, and one byte on the socket tells the other side
 * that it is its turn. ask() fills the page, sends the byte and looks for a reply until one comes,
 * nobody wants it any more or the program stands still. When that goes wrong, end() kills and
 * reaps the program, and the object answers only Failed from then on. Longer data lies behind the
 * page and is moved with pread and pwrite.
 */
#include "platform/core/FileHost.h"

#include "platform/core/Log.h"
#include "platform/core/Queue.h"

#include <QCoreApplication>

#include <cstring>
#include <map>
#include <mutex>

#include <csignal>
#include <fcntl.h>
#include <poll.h>
#include <spawn.h>
#include <sys/mman.h>
#include <sys/socket.h>
#include <sys/wait.h>
#include <unistd.h>

namespace {

// Sends the byte that announces a question. An open file goes along as SCM_RIGHTS, which gives the
// receiver a descriptor of its own. MSG_NOSIGNAL turns a closed socket into an error; a SIGPIPE
// would end this program.
bool send(int socket, int file) {
    char byte = 0;
    iovec content{&byte, 1};
    alignas(cmsghdr) char room[CMSG_SPACE(sizeof file)]{};
    msghdr message{.msg_iov = &content, .msg_iovlen = 1};
    if (file != -1) {
        message.msg_control = room;
        message.msg_controllen = sizeof room;
        cmsghdr* const brought = CMSG_FIRSTHDR(&message);
        *brought = {.cmsg_len = CMSG_LEN(sizeof file), .cmsg_level = SOL_SOCKET, .cmsg_type = SCM_RIGHTS};
        std::memcpy(CMSG_DATA(brought), &file, sizeof file);
    }
    return sendmsg(socket, &message, MSG_NOSIGNAL) == 1;
}

// For what takes as long as to draw some pages: to start a program, and to wait for the end of one.
Queue& besides() {
    static Queue& queue = *new Queue("file hosts"); // outlives the application's end
    return queue;
}

constexpr int rhythm = 10; // milliseconds between two looks at a program that works

// Tells when a program has stopped working without an end. On a busy machine it gets at least a little done.
class Standstill {
public:
    // This clock counts the processor time that the program has used, so it stands still while the
    // program only waits.
    explicit Standstill(pid_t process) { clock_getcpuclockid(process, &clock); }
    bool lastsTooLong() { // asked at each look
        timespec now{};
        clock_gettime(clock, &now);
        const bool works = now.tv_sec != worked.tv_sec || now.tv_nsec != worked.tv_nsec;
        worked = now;
        looks = works ? 0 : looks + 1;
        // With 10 seconds and a look every 10 milliseconds, this is the 1000th look in a row
        // without progress. Any progress starts the count anew.
        return looks == FileHost::patientSeconds * 1000 / rhythm;
    }

private:
    clockid_t clock{};
    timespec worked{};
    int looks = 0;
};

}

std::unique_ptr<FileHost> FileHost::start(const QByteArray& program, const QByteArray& argument) {
    static std::mutex& mutex = *new std::mutex; // guards the next ones
    static auto& spares =
        *new std::map<QByteArray, std::unique_ptr<FileHost>>; // they end with the application
    const QByteArray name = program + ' ' + argument;
    const auto startOne = [=] { return std::unique_ptr<FileHost>(new FileHost(program, argument)); };
    std::unique_ptr<FileHost> taken;
    {
        std::lock_guard lock(mutex);
        taken = std::move(spares[name]);
    }
    // A spare may have ended while it lay waiting, so it is looked at before it is handed out.
    if (!taken || !taken->isIdle()) taken = startOne();
    besides().async([=] {
        std::lock_guard lock(mutex);
        // Checked under the lock, so that two starts in quick succession don't leave two spares
        // for one name.
        if (!spares[name]) spares[name] = startOne();
    });
    return taken;
}

// If a step fails, process is 0 at the end, and ask() answers Failed without touching the page.
FileHost::FileHost(const QByteArray& program, const QByteArray& argument)
    : memory(memfd_create("file host", MFD_CLOEXEC | MFD_ALLOW_SEALING)) {
    int ends[2] = {-1, -1};
    void* const shared = ftruncate(memory, HostPage::size + HostPage::most) == 0
                             ? mmap(nullptr, HostPage::size, PROT_READ | PROT_WRITE, MAP_SHARED, memory, 0)
                             : MAP_FAILED;
    if (shared == MAP_FAILED || socketpair(AF_UNIX, SOCK_STREAM | SOCK_CLOEXEC, 0, ends) != 0) return;
    // The page stays where we look, and the program can't fill all memory.
    fcntl(memory, F_ADD_SEALS, F_SEAL_SHRINK | F_SEAL_GROW);
    page = static_cast<HostPage*>(shared);
    socket = ends[0];

    QByteArray words[] = {QCoreApplication::applicationDirPath().toUtf8() + '/' + program,
                          QByteArray::number(ends[1]), QByteArray::number(memory), argument};
    char* arguments[] = {words[0].data(), words[1].data(), words[2].data(), words[3].data(), nullptr};
    posix_spawn_file_actions_t descriptors;
    posix_spawn_file_actions_init(&descriptors);
    for (const int unused : {0, 1, 2})
        posix_spawn_file_actions_addopen(&descriptors, unused, "/dev/null", O_RDWR, 0);
    // Both are close-on-exec. Duplicating a descriptor onto itself clears that mark in the new
    // program, so it finds them under the very numbers that its arguments name.
    for (const int descriptor : {ends[1], memory}) // stays open
        posix_spawn_file_actions_adddup2(&descriptors, descriptor, descriptor);
    char* noEnvironment[] = {nullptr}; // it may hold secrets
    if (posix_spawn(&process, arguments[0], &descriptors, nullptr, arguments, noEnvironment) != 0) {
        LogError("%1 doesn't start", words[0]);
        process = 0;
    }
    posix_spawn_file_actions_destroy(&descriptors);
    ::close(ends[1]);
}

FileHost::~FileHost() {
    if (process) {
        kill(process, SIGKILL);
        // An ended child stays in the process table until it is waited for; the queue does that,
        // so the destructor doesn't block.
        besides().async([process = process] { waitpid(process, nullptr, 0); });
    }
    if (page) munmap(page, HostPage::size);
    for (const int descriptor : {socket, memory})
        if (descriptor != -1) ::close(descriptor);
}

// A program that has ended has closed its end of the socket, and poll then gives 1 instead of 0.
bool FileHost::isIdle() const {
    pollfd word{socket, POLLIN, 0}; // its end is one
    return process && poll(&word, 1, 0) == 0;
}

// A program that has ended but isn't reaped keeps its status, so the kill doesn't hide an earlier
// crash. SIGKILL gives Killed, SIGPROF gives TookTooLong, and another signal or an ordinary exit
// gives Failed.
FileHost::Outcome FileHost::end() {
    kill(process, SIGKILL); // unless it has ended by itself
    int status = 0;
    // With process at 0 the destructor doesn't signal a number that the system may have given to
    // another process since.
    waitpid(std::exchange(process, 0), &status, 0);
    if (!WIFSIGNALED(status)) return Failed;
    return WTERMSIG(status) == SIGKILL ? Killed : WTERMSIG(status) == SIGPROF ? TookTooLong : Failed;
}

FileHost::Outcome FileHost::ask(void* call, size_t size, int seconds, const std::function<bool()>& isWanted,
                                int file) {
    if (!process) return Failed;
    // Page and call must be complete before the byte is sent, as the program may read them from
    // then on.
    void* const place = reinterpret_cast<char*>(page) + HostPage::call;
    *page = {.seconds = seconds};
    std::memcpy(place, call, size);
    if (!send(socket, file)) return end();

    constexpr int patience = 20; // looks
    pollfd answer{socket, POLLIN, 0};
    Standstill standstill(process);
    // Each turn waits up to 10 milliseconds. The first look at which nobody wants the answer sets
    // the cancel flag, and the 20th ends the program, roughly 200 milliseconds later.
    for (int looks = 0; poll(&answer, 1, rhythm) != 1;) {
        if (standstill.lastsTooLong()) return end();
        if (isWanted()) continue;
        page->work.isCancelled = true;
        if (++looks == patience) return end();
    }
    char byte;
    // The end of the program makes the socket readable too, but recv then brings no byte.
    if (recv(socket, &byte, 1, 0) != 1) return end();
    std::memcpy(call, place, size);
    return Answered;
}

QByteArray FileHost::read(qint64 length) const {
    constexpr qint64 longest = 64 << 20; // whatever the program says
    // A negative length becomes 0, and 100 MiB become 64. What pread doesn't deliver is cut off
    // below, and an error leaves an empty array.
    QByteArray bytes(qBound<qint64>(0, length, longest), '\0');
    bytes.truncate(std::max<ssize_t>(0, pread(memory, bytes.data(), size_t(bytes.size()), HostPage::size)));
    return bytes;
}

// Has no upper limit of its own, unlike read(): the target must have room for the whole length.
bool FileHost::readInto(void* target, qint64 length) const {
    return pread(memory, target, size_t(length), HostPage::size) == length;
}

void FileHost::write(const QByteArray& bytes) const {
    if (pwrite(memory, bytes.data(), size_t(bytes.size()), HostPage::size) != bytes.size())
        LogWarning("no memory for a file's bytes");
}
