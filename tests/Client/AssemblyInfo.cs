using Xunit.Sdk;
using Xunit.v3;

// The client has one scene, one clock and one loop: its tests take turns.
[assembly: Parallelization(Mode = ParallelMode.None)]
