#include <benchmark/benchmark.h>
#include <malloc.h>

int main(int argc, char** argv) {
    // Freed memory stays with the process: else each round measures the system's work of handing out pages.
    mallopt(M_TRIM_THRESHOLD, 2'000'000'000);
    mallopt(M_TOP_PAD, 200'000'000);
    mallopt(M_MMAP_THRESHOLD, 1'000'000'000);
    benchmark::Initialize(&argc, argv);
    benchmark::RunSpecifiedBenchmarks();
}
