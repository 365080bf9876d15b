// Every time in the program comes from here, so that a test can set it and step it.
#pragma once
#include <cstdint>

namespace Clock {

double now();                                      // ms since some start, steady, may have a fraction
int64_t wallSeconds();                             // seconds since 1970
double wallMillis();

struct Date { int year, month, day, hour, minute, second, weekday, yearday; };   // month 1-12, weekday 0 = Sunday, yearday 1-366
Date localDate(int64_t seconds);                   // in the zone that is set, else in the device's
int64_t fromLocalDate(const Date& date);           // uses year to second; values may run over
int zoneOffset(int64_t at);                        // seconds east of UTC

void setZoneOffset(int seconds);                   // a fixed zone in place of the device's
void setManual(double nowMs, int64_t wall);        // from now on only step() moves time
void step(double seconds);
void setReal();
bool isManual();

}  // namespace Clock
