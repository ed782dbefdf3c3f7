// The script runs in a process of its own: the interpreter can't be stopped from within, and whatever a
// script does to it ends with that process.
#include "engine/forms/QuizScript.h"

#include "engine/forms/ScriptMemory.h"

#include <algorithm>
#include <cerrno>
#include <csignal>
#include <cstdint>
#include <cstring>
#include <fcntl.h>
#include <mujs.h>
#include <poll.h>
#include <string_view>
#include <sys/prctl.h>
#include <sys/resource.h>
#include <sys/time.h>
#include <sys/wait.h>
#include <unistd.h>

namespace engine {

namespace {

using Clock = std::chrono::steady_clock;

constexpr size_t LongestReport = 1 << 20;
constexpr int ReportPipe = 0; // in the script's process
constexpr int Slowness = 10;  // how much longer a busy machine may take than the script computes

// What the script's process sends: this, then the two messages.
struct ReportHeader {
    int32_t correct = 0;
    int32_t score = 0;
    uint32_t firstLength = 0;
    uint32_t secondLength = 0;
};

// In the script's process. The interpreter leaves functions by long jumps, so nothing here needs a
// destructor.
struct ScriptRun {
    ScriptMemory memory;
    ReportHeader header;
    const char* messages[2] = {"", ""};
};

void recordResult(js_State* state) {
    auto& run = *static_cast<ScriptRun*>(js_getcontext(state));
    ReportHeader header;
    header.correct = js_toboolean(state, 1);
    header.score = js_toint32(state, 2);
    if (!header.correct && header.score != -1) header.score = 0;
    const char* first = run.memory.copyText(js_tostring(state, 3));
    const char* second = run.memory.copyText(js_tostring(state, 4));
    header.firstLength = static_cast<uint32_t>(std::strlen(first));
    header.secondLength = static_cast<uint32_t>(std::strlen(second));
    run.header = header;
    run.messages[0] = first;
    run.messages[1] = second;
    js_pushundefined(state);
}

void setGlobals(js_State* state, const std::string& question, const std::vector<std::string>& answers) {
    js_newcfunction(state, recordResult, "recordResult", 1);
    js_setglobal(state, "recordResult");

    js_newobject(state);
    js_pushstring(state, question.c_str());
    js_setproperty(state, -2, "value");
    js_setglobal(state, "question");

    js_newobject(state);
    js_newarray(state);
    js_setlength(state, -1, static_cast<int>(answers.size()));
    for (size_t i = 0; i < answers.size(); ++i) {
        js_pushstring(state, answers[i].c_str());
        js_setindex(state, -2, static_cast<int>(i));
    }
    js_setproperty(state, -2, "value");
    js_setglobal(state, "answer");
}

bool runScript(ScriptRun& run, const std::string& text, const std::string& question,
               const std::vector<std::string>& answers) {
    js_State* state = js_newstate(ScriptMemory::allocate, &run.memory, 0);
    if (!state) return false;
    js_setreport(state, [](js_State*, const char*) {});
    js_atpanic(state, [](js_State*) { _exit(1); });
    js_setcontext(state, &run);
    setGlobals(state, question, answers);
    if (js_ploadstring(state, "empty", text.c_str())) return false;
    js_pushundefined(state);
    return js_pcall(state, 0) == 0;
}

void writeAll(const void* data, size_t length) {
    auto* bytes = static_cast<const char*>(data);
    while (length > 0) {
        ssize_t written = write(ReportPipe, bytes, length);
        if (written <= 0) _exit(1);
        bytes += written;
        length -= static_cast<size_t>(written);
    }
}

void sendReport(const ScriptRun& run) {
    writeAll(&run.header, sizeof run.header);
    writeAll(run.messages[0], run.header.firstLength);
    writeAll(run.messages[1], run.header.secondLength);
}

// The script's process keeps nothing of the program but the pipe, so that no other script's pipe stays open
// through it, and it ends with the program, or when it has computed for too long.
void standAlone(pid_t program, int pipe, std::chrono::microseconds time) {
    prctl(PR_SET_PDEATHSIG, SIGKILL);
    std::signal(SIGPROF, SIG_DFL);
    const itimerval end{{}, {time.count() / 1'000'000, time.count() % 1'000'000}};
    setitimer(ITIMER_PROF, &end, nullptr);
    if (getppid() != program || dup2(pipe, ReportPipe) < 0) _exit(1);
    close_range(ReportPipe + 1, ~0U, 0);
}

// All that comes before the other end is closed; nothing when that takes too long or it is too much.
std::string receiveReport(int pipe, Clock::time_point deadline) {
    std::string report;
    char buffer[4096];
    while (report.size() <= LongestReport) {
        auto left = std::chrono::ceil<std::chrono::milliseconds>(deadline - Clock::now());
        pollfd waiting{pipe, POLLIN, 0};
        int ready = left.count() > 0 ? poll(&waiting, 1, static_cast<int>(left.count())) : 0;
        if (ready < 0 && errno == EINTR) continue;
        if (ready <= 0) return {};
        ssize_t length = read(pipe, buffer, sizeof buffer);
        if (length <= 0) return report;
        report.append(buffer, static_cast<size_t>(length));
    }
    return {};
}

std::chrono::milliseconds inMilliseconds(const timeval& time) {
    return std::chrono::milliseconds(time.tv_sec * 1000 + time.tv_usec / 1000);
}

// Returns how long it has computed; the longest time, when it was stopped at that.
std::chrono::milliseconds end(pid_t process) {
    kill(process, SIGKILL);
    int state = 0;
    rusage use{};
    while (wait4(process, &state, 0, &use) < 0 && errno == EINTR) {
    }
    const int signal = WIFSIGNALED(state) ? WTERMSIG(state) : 0;
    if (signal == SIGPROF || signal == SIGKILL) return std::chrono::milliseconds::max();
    return inMilliseconds(use.ru_utime) + inMilliseconds(use.ru_stime);
}

QuizResult parseReport(std::string_view report) {
    ReportHeader header;
    if (report.size() < sizeof header) return {};
    std::memcpy(&header, report.data(), sizeof header);
    report.remove_prefix(sizeof header);
    if (report.size() != size_t{header.firstLength} + header.secondLength) return {};
    return {header.correct != 0, header.score, std::string(report.substr(0, header.firstLength)),
            std::string(report.substr(header.firstLength))};
}

}

QuizResult QuizScript::judgeAnswer(const std::string& question, const std::vector<std::string>& answers) {
    int pipe[2];
    if (timeLeft.count() <= 0 || pipe2(pipe, O_CLOEXEC) != 0) return {};
    pid_t program = getpid();
    pid_t process = fork();
    if (process == 0) {
        standAlone(program, pipe[1], timeLeft);
        ScriptRun run;
        if (runScript(run, text, question, answers)) sendReport(run);
        _exit(0);
    }
    close(pipe[1]);
    std::string report =
        process > 0 ? receiveReport(pipe[0], Clock::now() + Slowness * timeLeft) : std::string();
    close(pipe[0]);
    if (process > 0) timeLeft -= end(process);
    return parseReport(report);
}

}
