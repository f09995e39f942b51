#pragma once

// How long a test waits for what it expects: so long that only a fault uses it up, also on a crowded machine.
#if defined(__SANITIZE_ADDRESS__) || defined(__SANITIZE_THREAD__)
inline constexpr int patienceSeconds = 600;
#else
inline constexpr int patienceSeconds = 90;
#endif
