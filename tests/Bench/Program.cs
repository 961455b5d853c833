using Clubroom.Bench;

DrawingBench.Run();
FigureBench.Run();
CallBench.Run();
