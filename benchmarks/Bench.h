#pragma once

#include <benchmark/benchmark.h>

#include <string>

// How often the program asked for memory since its start.
long Allocations();

// What a figure must keep to. A benchmark that is over its limit is printed so and makes the program end with 1.
// AtMost speaks of the benchmark's own time, in its own unit; the others add a figure beside it.
inline void AtMost(benchmark::State& state, double time) { state.counters["| at most"] = time; }
inline void Figure(benchmark::State& state, const std::string& name, double value) { state.counters[name] = value; }
inline void FigureAtMost(benchmark::State& state, const std::string& name, double value, double limit) {
  state.counters[name] = value;
  state.counters[name + "| at most"] = limit;
}
inline void FigureAtLeast(benchmark::State& state, const std::string& name, double value, double limit) {
  state.counters[name] = value;
  state.counters[name + "| at least"] = limit;
}
