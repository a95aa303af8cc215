/*
 * Counts the program's allocations by replacing the global operator new, then runs the benchmarks
 * and holds their figures against their limits. A limit arrives as a counter named after its
 * figure with "| at most" or "| at least" behind it. The reporter remembers whether one was
 * broken, and main turns that into the exit code.
 */
#include <fmt/format.h>

#include <cstdlib>
#include <new>

#include "benchmarks/Bench.h"
#include "engine/core/Log.h"

static long allocations = 0;
long Allocations() { return allocations; }

// The standard array form calls this one too, so plain new[] is counted; direct calls of malloc
// are not.
void* operator new(std::size_t size) {
  ++allocations;
  if (void* memory = std::malloc(size)) return memory;
  throw std::bad_alloc();
}
void operator delete(void* memory) noexcept { std::free(memory); }
void operator delete(void* memory, std::size_t) noexcept { std::free(memory); }

namespace {

// One line a figure: what was measured, and the limit beside it.
class Report : public benchmark::BenchmarkReporter {
 public:
  bool anyOver = false;

  bool ReportContext(const Context&) override { return true; }

  void ReportRuns(const std::vector<Run>& runs) override {
    for (const Run& run : runs) {
      if (run.error_occurred) {
        fmt::print("{:<58}{}\n", run.benchmark_name(), run.error_message);
        anyOver = true;
        continue;
      }
      // An empty figure name finds the bare "| at most" that AtMost sets. The time is wall time
      // for one iteration.
      Line(run, run.benchmark_name(), run.GetAdjustedRealTime(), benchmark::GetTimeUnitString(run.time_unit), "");
      for (const auto& [name, counter] : run.counters)
        if (name.find('|') == std::string::npos) Line(run, "  " + name, counter.value, "", name);
    }
  }

 private:
  void Line(const Run& run, const std::string& title, double value, const std::string& unit,
            const std::string& figure) {
    std::string limit;
    for (const bool atMost : {true, false}) {
      const auto found = run.counters.find(figure + (atMost ? "| at most" : "| at least"));
      if (found == run.counters.end()) continue;
      const double bound = found->second.value;
      // A value equal to its bound passes: 1 draw call is within "at most 1", 2 are over.
      const bool over = atMost ? value > bound : value < bound;
      anyOver |= over;
      limit = fmt::format("{} {:g} {}{}", atMost ? "at most" : "at least", bound, unit, over ? "   OVER" : "");
    }
    fmt::print("{:<58}{:>12.4g} {:<4}{}\n", title, value, unit, limit);
  }
};

}  // namespace

int main(int argc, char** argv) {
  benchmark::Initialize(&argc, argv);
  if (benchmark::ReportUnrecognizedArguments(argc, argv)) return 1;
  engine::Log::SetEnabled(false);  // as players have it
  Report report;
  benchmark::RunSpecifiedBenchmarks(&report);
  return report.anyOver ? 1 : 0;
}
