#pragma once

#include <boost/describe.hpp>

// Two to seven values in one, for which a record with names of its own would be too much.

// This one can be part of a stored record.
template <class T1, class T2>
struct DoublePoint {
  T1 item1;
  T2 item2;
  BOOST_DESCRIBE_CLASS(DoublePoint, (), (item1, item2), (), ())
};
template <class T1, class T2, class T3>
struct TriplePoint {
  T1 item1;
  T2 item2;
  T3 item3;
};
template <class T1, class T2, class T3, class T4>
struct QuadruplePoint {
  T1 item1;
  T2 item2;
  T3 item3;
  T4 item4;
};

template <class... T>
struct MultiplePoint;
template <class T1, class T2, class T3, class T4, class T5>
struct MultiplePoint<T1, T2, T3, T4, T5> {
  T1 item1;
  T2 item2;
  T3 item3;
  T4 item4;
  T5 item5;
};
template <class T1, class T2, class T3, class T4, class T5, class T6>
struct MultiplePoint<T1, T2, T3, T4, T5, T6> {
  T1 item1;
  T2 item2;
  T3 item3;
  T4 item4;
  T5 item5;
  T6 item6;
};
template <class T1, class T2, class T3, class T4, class T5, class T6, class T7>
struct MultiplePoint<T1, T2, T3, T4, T5, T6, T7> {
  T1 item1;
  T2 item2;
  T3 item3;
  T4 item4;
  T5 item5;
  T6 item6;
  T7 item7;
};
